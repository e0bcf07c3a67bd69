/** An identity provider that the server knows. */
export interface OAuthConfig {
  oAuthConfigId: number | string;
  name: string;
  enabled: boolean;
  /** Label of the provider's button, when it has one of its own. */
  buttonText?: string;
  issuer: string;
  clientId: string;
  /** Used instead of `clientId` in the phone app. */
  clientIdApp?: string;
  responseType: string;
  scope: string;
  redirectUri?: string;
  postLogoutRedirectUri?: string;
}

export interface OAuthState {
  /** A sign-in through a provider is running. */
  loading: boolean;
  oAuthConfig?: OAuthConfig;
  oAuthConfigId?: OAuthConfig['oAuthConfigId'];
}
