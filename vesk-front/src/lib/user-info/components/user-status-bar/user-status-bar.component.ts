/*
 * Offers login to a visitor, and to a signed-in user a picture, a profile link, a record switch
 * and logout. What it shows is derived from the session in the store, and its actions go back
 * there as dispatched actions or open a dialog. The picture and the profile address arrive later
 * through streams, so both signals are undefined at first or may be.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { MatMenuModule } from '@angular/material/menu';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Store } from '@ngrx/store';
import { filter, map, of, switchMap } from 'rxjs';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { ConfigGuard } from '@vesk-common/config/guards/config.guard';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { isReachable } from '@vesk-common/http/http-utils';
import { LoginOAuthWithConfigId } from '@vesk-common/oauth/store/oauth.actions';
import { OAuthConfig } from '@vesk-common/auth/oauth.models';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { getAuth, getAuthPending, getOAuthLoading } from '@vesk-common/auth/session-selectors';
import { publicAsset } from '@vesk-common/page/public-asset';
import { deployment } from '@vesk-common-root/deployment';
import { LoginModalComponent } from '@vesk-front/auth/components/login/login-modal.component';
import { anagraficheAmministrabili, injectRecordSwitch } from '../../record-switch';

/** For the header of a web page: a login button, or the menu of the signed-in user. */
@Component({
  selector: 'zel-user-status-bar, [zel-user-status-bar]',
  imports: [MatButton, MatIcon, MatIconButton, MatMenuModule, MatProgressSpinner],
  templateUrl: './user-status-bar.component.html',
  styleUrl: './user-status-bar.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserStatusBarComponent {
  readonly urlPaginaRegistrazione = input<string>();
  /** Tags that a customer must carry to sign in here. */
  readonly stickers = input<StickersSelection>();
  /** True opens the identity provider without the login dialog. */
  readonly directOAuth = input(false);
  readonly oAuthConfigId = input<OAuthConfig['oAuthConfigId']>();

  private readonly store = inject(Store);
  private readonly dialog = inject(MatDialog);
  private readonly openSwitch = injectRecordSwitch();
  private readonly isAuthPending = this.store.selectSignal(getAuthPending);
  private readonly isOAuthLoading = this.store.selectSignal(getOAuthLoading);

  protected readonly auth = this.store.selectSignal(getAuth);
  /**
   * Sign-in has two ways, each with its own flag in the store; either one under way counts as
   * loading.
   */
  protected readonly isLoginLoading = computed(() => this.isAuthPending() || this.isOAuthLoading());
  protected readonly anagrafiche = computed(() => anagraficheAmministrabili(this.auth(), this.stickers()));
  /**
   * The session must hold more than one record, but one that may be chosen here is enough, since
   * the current record may be a different one. With three records of which one carries the tags,
   * switching is possible.
   */
  protected readonly canSwitch = computed(
    () => (this.auth().shared?.anagrafica.length ?? 0) > 1 && this.anagrafiche().length > 0,
  );

  protected readonly avatarSite = deployment.avatarSite;
  /**
   * The URL constructor throws on a relative address, so the configured avatar site must include
   * its scheme, or the component can't be built.
   */
  protected readonly avatarHost = new URL(deployment.avatarSite).host;
  private readonly defaultAvatar = publicAsset('default-user.png');
  /**
   * Runs while the fields are being set, and reads `auth` and `defaultAvatar`, so both must stay
   * above this line.
   */
  protected readonly avatar = toSignal(this.findAvatar());
  /** False when the picture can't be loaded: some embedding pages don't have the default picture. */
  protected readonly hasPicture = signal(true);
  /**
   * Waits for the guard to emit true before it reads the config, and follows later changes of it.
   * Until then, or if the config names no page, the value is undefined.
   */
  protected readonly profiloPageUrl = toSignal(
    inject(ConfigGuard)
      .canActivate()
      .pipe(
        filter(Boolean),
        switchMap(() => this.store.select(getConfig)),
        map(({ config }) => config?.zelProfiloPageUrl),
      ),
  );

  onLoginClick(): void {
    // The direct way needs both the flag and a provider's id. With `directOAuth` set but no id,
    // the login dialog opens instead.
    const oAuthConfigId = this.oAuthConfigId();
    if (this.directOAuth() && oAuthConfigId) {
      this.store.dispatch(new LoginOAuthWithConfigId(oAuthConfigId, true));
    } else {
      this.openLoginModal();
    }
  }

  openLoginModal(): void {
    const { componentRef } = this.dialog.open(LoginModalComponent, {
      ariaLabel: 'Login',
      width: '420px',
      position: { top: '100px' },
      panelClass: 'dalo-dialog',
      autoFocus: false,
    });
    // The dialog creates the component itself, so no template can bind these inputs. They get the
    // values of this moment and don't follow later changes. `componentRef` is null for dialogs
    // made from a template, hence the optional calls.
    componentRef?.setInput('urlPaginaRegistrazione', this.urlPaginaRegistrazione());
    componentRef?.setInput('stickers', this.stickers());
  }

  openCambioAnagraficaModal(): void {
    this.openSwitch(this.anagrafiche());
  }

  doLogout(): void {
    // The ticketing effects listen for the same action and clear the selected requests.
    this.store.dispatch(new Logout());
  }

  private findAvatar() {
    const hash = this.auth().user?.emailHash;
    if (!hash) {
      return of(this.defaultAvatar);
    }
    // The parameters are encoded, so the slashes of the default picture's address, and a query of
    // its own, can't be mistaken for parts of this one.
    const query = new URLSearchParams({ d: this.defaultAvatar, r: 'g' });
    const address = `${deployment.avatarSite}/avatar/${hash}?${query}`;
    // The address is tried before it is shown, so a picture that can't be reached gives way to the
    // default one.
    return isReachable(address).pipe(map((reachable) => (reachable ? address : this.defaultAvatar)));
  }
}
