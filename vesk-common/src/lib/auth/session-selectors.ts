import { createFeatureSelector, createSelector } from '@ngrx/store';
import { JwtState } from '@dalo/jwt/jwt.store';
import { AuthState } from '@vesk-common/auth/auth.models';
import { OAuthState } from '@vesk-common/auth/oauth.models';
import { hexOr } from '@vesk-common/tags/hex';

export const FK_AuthFeature = 'auth';
export const FK_JwtFeature = 'jwt';
export const FK_OAuthFeature = 'oauth';

export const getAuth = createFeatureSelector<AuthState>(FK_AuthFeature);
/** The customer record that the user is acting for. */
export const getIdAnagrafica = createSelector(getAuth, ({ anagrafica }) => anagrafica?.idAnagrafica);
export const getAuthPending = createSelector(getAuth, ({ pending }) => pending);

export const getJwt = createFeatureSelector<JwtState>(FK_JwtFeature);

export const getOAuth = createFeatureSelector<OAuthState>(FK_OAuthFeature);
export const getOAuthLoading = createSelector(getOAuth, ({ loading }) => loading);
export const getOAuthConfigId = createSelector(
  getOAuth,
  ({ oAuthConfig, oAuthConfigId }) => oAuthConfig?.oAuthConfigId ?? oAuthConfigId,
);

/** The tags of the session: those of the user and of the record that the user is acting for. */
export const getCurrentStickers = createSelector(getAuth, ({ user, anagrafica }) =>
  user && anagrafica ? hexOr(anagrafica.stickers ?? '0', user.stickers ?? '0') : undefined,
);

/** Decides which part of a slice local storage keeps. */
export interface SliceSyncOptions<S> {
  serialize(state: S): unknown;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- a list holds options of slices of any type
export type SyncKey = string | Record<string, SliceSyncOptions<any>>;

export function localStorageSyncKey<S>(key: string, options?: SliceSyncOptions<S>): SyncKey {
  return options ? { [key]: options } : key;
}

/** A sign-in that is under way, or was refused, is not stored. */
export const AuthStateSyncOptions: SliceSyncOptions<AuthState> = {
  serialize: ({ errors, ...state }) => ({ ...state, pending: false }),
};

/** `expired` is not stored, because a page that loads anew must ask for new tokens itself. */
export const JwtStateSyncOptions: SliceSyncOptions<JwtState> = {
  serialize: (state) => ({ ...state, expired: false }),
};
