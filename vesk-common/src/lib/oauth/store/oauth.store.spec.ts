/*
 * Runs lists of actions through the reducer built from `OAuthStore` and reads the outcome through
 * two session selectors, so that a case checks the state and its reading together.
 */
import { Action } from '@ngrx/store';
import { createStateReducer } from '@dalo/store/store-class';
import { getOAuthConfigId, getOAuthLoading } from '@vesk-common/auth/session-selectors';
import {
  LoginOAuthEnd,
  LoginOAuthFail,
  LoginOAuthWithConfig,
  LoginOAuthWithConfigId,
  SetOAuthConfigId,
  TryOAuthLogin,
} from './oauth.actions';
import { OAuthConfig, OAuthState } from '../../auth/oauth.models';
import { OAuthStore } from './oauth.store';

const reduce = createStateReducer<OAuthState>(OAuthStore);
const withConfig = new LoginOAuthWithConfig({ oAuthConfigId: 7 } as OAuthConfig);

// In the second case the state holds both id 5 and the config with id 7, and the selector must
// prefer the config.
it.each<[Action[], boolean, number | undefined]>([
  [[new SetOAuthConfigId(5)], false, 5],
  [[new SetOAuthConfigId(5), withConfig], true, 7],
  [[withConfig, new LoginOAuthFail()], false, 7],
  [[withConfig, new LoginOAuthWithConfigId(5)], true, 5],
  [[new TryOAuthLogin(5), new LoginOAuthEnd()], false, 5],
])('tells whether a sign-in is under way, and with which provider (%#)', (actions, loading, id) => {
  // Starting from `undefined` makes the reducer use the initial state of the store.
  const oauth = actions.reduce(reduce, undefined);
  expect([getOAuthLoading({ oauth }), getOAuthConfigId({ oauth })]).toEqual([loading, id]);
});
