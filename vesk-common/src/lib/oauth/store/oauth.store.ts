/*
 * Keeps whether a sign-in is under way and which provider it uses, known by a whole config or by
 * an id alone. The sign-in actions turn `loading` on; end and failure turn it off and leave the
 * provider in place.
 */
import { ActionReducer, StateStore } from '@dalo/store/store-class';
import {
  LoginOAuthEnd,
  LoginOAuthFail,
  LoginOAuthWithConfig,
  LoginOAuthWithConfigId,
  SetOAuthConfigId,
  TryOAuthLogin,
} from './oauth.actions';
import { OAuthState } from '../../auth/oauth.models';

@StateStore<OAuthState>({ loading: false })
export class OAuthStore {
  @ActionReducer(LoginOAuthWithConfig)
  loginWithConfig(state: OAuthState, { oAuthConfig }: LoginOAuthWithConfig): OAuthState {
    return { ...state, loading: true, oAuthConfig };
  }

  @ActionReducer(LoginOAuthWithConfigId)
  loginWithConfigId(_state: OAuthState, { oAuthConfigId }: LoginOAuthWithConfigId): OAuthState {
    // Leaves out the earlier state, because an old `oAuthConfig` would hide the new id: after
    // config 7, id 5 must give 5.
    return { loading: true, oAuthConfigId };
  }

  @ActionReducer(TryOAuthLogin)
  tryLogin(_state: OAuthState, { oAuthConfigId }: TryOAuthLogin): OAuthState {
    return { loading: true, oAuthConfigId };
  }

  @ActionReducer(SetOAuthConfigId)
  setOAuthConfigId({ loading }: OAuthState, { oAuthConfigId }: SetOAuthConfigId): OAuthState {
    // Choosing a provider neither starts nor ends a sign-in, so `loading` stays.
    return { loading, oAuthConfigId };
  }

  @ActionReducer(LoginOAuthEnd)
  loginEnd(state: OAuthState): OAuthState {
    return { ...state, loading: false };
  }

  @ActionReducer(LoginOAuthFail)
  loginFail(state: OAuthState): OAuthState {
    return { ...state, loading: false };
  }
}
