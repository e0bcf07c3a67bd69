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
    /** By the customer's own press. Links can't say so. */
    readonly isChosen = false,
  ) {}
}

/** Completes a sign-in after the provider's return. */
export class TryOAuthLogin {
  static readonly type = '[OAuth] try oauth login';
  readonly type = TryOAuthLogin.type;

  constructor(readonly oAuthConfigId: ConfigId) {}
}

/** Names the provider of a sign-up; arrives in links. Without one, a sign-up begins that has none. */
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
    /** Whom to sign out, when the phone has forgotten it already. */
    readonly idToken?: string | null,
  ) {}
}

/** The provider's page that signs out is open, or can't be opened: the app may start anew. */
export class LogoutOAuthEnd {
  static readonly type = '[OAuth] end oauth logout';
  readonly type = LogoutOAuthEnd.type;
}
