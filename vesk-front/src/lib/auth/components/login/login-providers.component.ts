/*
 * Loads the provider configurations at start and shows a button for each enabled one. A click
 * dispatches the configuration to the store, and the OAuth state comes back through `signIn`,
 * which decides which button is disabled and shows the waiting text. No loading flag is kept here,
 * so a button becomes free as soon as the store says so.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { LoginClearErrors } from '@vesk-common/auth/store/auth.actions';
import { VeskOAuthService } from '@vesk-common/oauth/providers/vesk-oauth.service';
import { LoginOAuthWithConfig, LoginOAuthWithConfigId } from '@vesk-common/oauth/store/oauth.actions';
import { OAuthConfig } from '@vesk-common/auth/oauth.models';
import { addLinkActions } from '@vesk-common/page/link-payload';
import { getOAuth } from '@vesk-common/auth/session-selectors';

/** One button for each identity provider. */
@Component({
  selector: 'zel-login-providers',
  imports: [MatButton],
  template: `
    @for (config of oAuthConfigs(); track config.oAuthConfigId) {
      <button
        matButton="tonal"
        type="button"
        [class]="'oauth-btn-' + config.oAuthConfigId"
        [disabled]="isStarting(config)"
        (click)="doOAuthLogin(config)"
      >
        {{ getOAuthButtonText(config) }}
      </button>
    }
    @if (hasFailed()) {
      <div class="failure">
        <p>Si è verificato un errore inatteso</p>
        <button matButton type="button" (click)="reload()">Riprova</button>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }

    .failure {
      display: flex;
      align-items: center;
      justify-content: space-between;
      color: var(--mat-sys-on-surface-variant);
      font: var(--mat-sys-body-medium);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginProvidersComponent extends ReactiveComponent implements OnInit {
  protected readonly oAuthConfigs = signal<OAuthConfig[]>([]);
  /**
   * Concerns the loading of the list only. A failed sign-in does not set it.
   */
  protected readonly hasFailed = signal(false);

  private readonly store = inject(Store);
  private readonly oAuth = inject(VeskOAuthService);
  private readonly signIn = this.store.selectSignal(getOAuth);

  ngOnInit(): void {
    this.reload();
  }

  /**
   * Serves the start and the retry button. The message of an earlier failure goes away before the
   * new request begins.
   */
  protected reload(): void {
    this.hasFailed.set(false);
    this.subscribe(
      this.oAuth.getConfigurations(),
      (configs) => {
        // A missing list counts as empty, which shows neither buttons nor an error. With provider
        // 1 enabled and provider 2 disabled, only 1 remains.
        this.oAuthConfigs.set((configs ?? []).filter(({ enabled }) => enabled));
        this.oAuthConfigs().forEach(logSignInLink);
      },
      () => this.hasFailed.set(true),
    );
  }

  /**
   * An empty `buttonText` also falls back to the name: a provider named SPID gets "Continua con
   * SPID".
   */
  protected getOAuthButtonText(config: OAuthConfig): string {
    return this.isStarting(config)
      ? 'Accesso in corso...'
      : config.buttonText || `Continua con ${config.name}`;
  }

  protected doOAuthLogin(config: OAuthConfig): void {
    this.store.dispatch(new LoginClearErrors());
    this.store.dispatch(new LoginOAuthWithConfig(config));
  }

  /**
   * Compares ids, not objects, so a copy in the store matches too. While provider 1 is loading,
   * button 1 is disabled and button 2 is not.
   */
  protected isStarting({ oAuthConfigId }: OAuthConfig): boolean {
    const { loading, oAuthConfig } = this.signIn();
    return loading && oAuthConfig?.oAuthConfigId === oAuthConfigId;
  }
}

/** Logs the link that signs in through this provider, for developers of web pages. */
function logSignInLink({ name, oAuthConfigId }: OAuthConfig): void {
  console.info(`${name} [${oAuthConfigId}] `, addLinkActions('', new LoginOAuthWithConfigId(oAuthConfigId)));
}
