import { OAuthConfig } from '../../auth/oauth.models';

type ConfigId = OAuthConfig['oAuthConfigId'];

export class LoginOAuthWithConfig {
  static readonly type = '[OAuth] login with config';
  readonly type = LoginOAuthWithConfig.type;

  constructor(readonly oAuthConfig: OAuthConfig) {}
}

export class LoginOAuthWithConfigId {
  static readonly type = '[OAuth] login with config id';
  readonly type = LoginOAuthWithConfigId.type;

  constructor(
    readonly oAuthConfigId: ConfigId,
    /** True when the customer pressed the provider's button. Links can't set it. */
    readonly isChosen = false,
  ) {}
}

/** Completes a sign-in when the provider has sent the customer back. */
export class TryOAuthLogin {
  static readonly type = '[OAuth] try oauth login';
  readonly type = TryOAuthLogin.type;

  constructor(readonly oAuthConfigId: ConfigId) {}
}

/** Sets the provider for a sign-up; arrives in links. Without an id, the sign-up has no provider. */
export class SetOAuthConfigId {
  static readonly type = '[OAuth] set OAuthConfigId';
  readonly type = SetOAuthConfigId.type;

  constructor(readonly oAuthConfigId?: ConfigId) {}
}

export class LoginOAuthEnd {
  static readonly type = '[OAuth] end oauth login';
  readonly type = LoginOAuthEnd.type;
}

export class LoginOAuthFail {
  static readonly type = '[OAuth] login fail';
  readonly type = LoginOAuthFail.type;

  constructor(readonly errors?: unknown) {}
}

export class LogoutOAuth {
  static readonly type = '[OAuth] logout';
  readonly type = LogoutOAuth.type;

  constructor(
    readonly oAuthConfig: OAuthConfig | null,
    /** The provider's token, when it is deleted from storage already. */
    readonly idToken?: string | null,
  ) {}
}

/** The app may start anew: the provider's sign-out page is open, or could not be opened. */
export class LogoutOAuthEnd {
  static readonly type = '[OAuth] end oauth logout';
  readonly type = LogoutOAuthEnd.type;
}
