import { ChangeDetectionStrategy, Component, OnInit, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { VeskOAuthService } from '@vesk-common/oauth/providers/vesk-oauth.service';
import { LoginOAuthWithConfig, LoginOAuthWithConfigId } from '@vesk-common/oauth/store/oauth.actions';
import { OAuthConfig } from '@vesk-common/oauth/store/oauth.models';
import { Serializr } from '@vesk-common/utils/serializr';
import { getOAuth } from '@vesk-common/utils/store-keys';

/** One button for each identity provider. */
@Component({
  selector: 'zel-login-providers',
  imports: [MatButton],
  template: `
    @for (config of oAuthConfigs(); track config.oAuthConfigId) {
      <button
        matButton="tonal"
        [class]="'oauth-btn-' + config.oAuthConfigId"
        [disabled]="isStarting(config)"
        (click)="doOAuthLogin(config)"
      >
        {{ getOAuthButtonText(config) }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginProvidersComponent extends ReactiveComponent implements OnInit {
  protected readonly oAuthConfigs = signal<OAuthConfig[]>([]);

  private readonly store = inject(Store);
  private readonly oAuth = inject(VeskOAuthService);
  private readonly signIn = this.store.selectSignal(getOAuth);

  ngOnInit(): void {
    this.subscribe(
      this.oAuth.getConfigurations(),
      (configs) => {
        this.oAuthConfigs.set((configs ?? []).filter(({ enabled }) => enabled));
        this.oAuthConfigs().forEach(logSignInLink);
      },
      // Without the list there are no buttons; the password form is there all the same.
      () => {},
    );
  }

  protected getOAuthButtonText(config: OAuthConfig): string {
    return this.isStarting(config)
      ? 'Accesso in corso...'
      : config.buttonText || `Continua con ${config.name}`;
  }

  protected doOAuthLogin(config: OAuthConfig): void {
    this.store.dispatch(new LoginOAuthWithConfig(config));
  }

  protected isStarting({ oAuthConfigId }: OAuthConfig): boolean {
    const { loading, oAuthConfig } = this.signIn();
    return loading && oAuthConfig?.oAuthConfigId === oAuthConfigId;
  }
}

/** For whoever sets up a link that leads straight to the provider. */
function logSignInLink({ name, oAuthConfigId }: OAuthConfig): void {
  const link = Serializr.toJson([new LoginOAuthWithConfigId(oAuthConfigId)], { b64: true, uri: true });
  console.info(`${name} [${oAuthConfigId}] `, `#vskdo=${link}`);
}
