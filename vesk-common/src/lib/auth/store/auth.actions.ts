import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { AnagraficaInfo, LoginErrors, UserInfo } from '../auth.models';

export class Login {
  static readonly type = '[auth] Login';
  readonly type = Login.type;

  constructor(
    readonly username: string,
    readonly password: string,
    readonly fingerprint: string,
    readonly isAdmin?: boolean | null,
    /** Tags that the customer must have to sign in here. */
    readonly stickersBitMask?: StickersSelection,
  ) {}
}

/** Sign-in with an operator's impersonation token; arrives in links only. */
export class Impersonate {
  static readonly type = '[auth] Impersonate';
  readonly type = Impersonate.type;

  constructor(
    readonly token: string,
    readonly fingerprint: string,
  ) {}
}

/** Sign-in with a token that another front end hands over; arrives in links only. */
export class SharedLogin {
  static readonly type = '[auth] SharedLogin';
  readonly type = SharedLogin.type;

  constructor(
    readonly token: string,
    readonly fingerprint?: string,
  ) {}
}

/** A sign-in by link has failed, or the customer refused it. An earlier session goes on. */
export class DropLinkLogin {
  static readonly type = '[auth] Drop Link Login';
  readonly type = DropLinkLogin.type;
}

export class SetFingerprint {
  static readonly type = '[auth] SetFingerprint';
  readonly type = SetFingerprint.type;

  constructor(readonly fingerprint: string) {}
}

export class LoginSuccess {
  static readonly type = '[auth] LoginSuccess';
  readonly type = LoginSuccess.type;

  constructor(
    readonly userInfo: UserInfo,
    readonly anagrafiche: AnagraficaInfo[],
    /** The record to select instead of the user's own. */
    readonly idAnagraficaDefault?: number | null,
    readonly isAdmin?: boolean | null,
    /** True after a sign-in by link or identity provider, false after one by password. */
    readonly isSso?: boolean,
  ) {}
}

export class LoginFailure {
  static readonly type = '[auth] LoginFailure';
  readonly type = LoginFailure.type;

  constructor(readonly payload: LoginErrors = {}) {}
}

export class LoginClearErrors {
  static readonly type = '[auth] ClearErrors';
  readonly type = LoginClearErrors.type;
}

export class ChangeAnagrafica {
  static readonly type = '[auth] ChangeAnagrafica';
  readonly type = ChangeAnagrafica.type;

  constructor(readonly idAnagrafica: number) {}
}

export class UpdateUserInfo {
  static readonly type = '[auth] UpdateUserInfo';
  readonly type = UpdateUserInfo.type;

  constructor(readonly userInfo?: Partial<UserInfo> | null) {}
}

export class TryRefreshUserInfo {
  static readonly type = '[auth] TryRefreshUserInfo';
  readonly type = TryRefreshUserInfo.type;
}

export class Logout {
  static readonly type = '[auth] Logout';
  readonly type = Logout.type;

  constructor(
    readonly isAdmin?: boolean | null,
    readonly preventReload?: boolean,
    readonly preventClearLocalStorage?: boolean,
    /** True when the server has ended the session, not the customer. */
    readonly hasExpired?: boolean,
  ) {}

  static beforeSignIn(isAdmin?: boolean | null): Logout {
    return new Logout(isAdmin, true);
  }

  static afterExpiry(isAdmin?: boolean | null): Logout {
    return new Logout(isAdmin, undefined, undefined, true);
  }
}
