import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { getAuth } from '@vesk-common/utils/store-keys';
import { LoginSuccess, Logout, SetFingerprint } from '../store/auth.actions';
import { TokenReply, UserInfo } from '../store/auth.models';

/** Begins a session once the server has said whose it is. Somebody may be signed in already. */
@Injectable({ providedIn: 'root' })
export class SessionStart {
  private readonly store = inject(Store);
  private readonly authHttp = inject(AuthHttpService);
  private readonly auth = this.store.selectSignal(getAuth);

  /** Whoever is signed in as somebody else stays so until now, and leaves nothing behind. */
  begin(session: LoginSuccess, { access_token, refresh_token }: TokenReply, fingerprint: string): void {
    if (this.replacesSomebody(session.userInfo)) {
      this.store.dispatch(new Logout(this.auth().isAdmin, true));
    }
    this.store.dispatch(new SetFingerprint(fingerprint));
    this.authHttp.applyToken(access_token, refresh_token);
    this.store.dispatch(session);
  }

  replacesSomebody({ username }: UserInfo): boolean {
    const { user } = this.auth();
    return Boolean(user && user.username !== username);
  }
}
