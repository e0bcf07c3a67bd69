/*
 * Reduces the sign-in actions to the state of one session. Whether `user` is set decides most
 * cases: with a user, a new attempt only marks the state as pending and a failure leaves the
 * session in place; without one, each attempt starts again from the signed-out state. LoginSuccess
 * replaces the whole state, and Logout empties it but for the user of an expired session.
 */
import { ActionReducer, StateStore } from '@dalo/store/store-class';
import {
  ChangeAnagrafica,
  DropLinkLogin,
  Impersonate,
  Login,
  LoginClearErrors,
  LoginFailure,
  LoginSuccess,
  Logout,
  SetFingerprint,
  SharedLogin,
  UpdateUserInfo,
} from './auth.actions';
import { AuthState, UserInfo } from '../auth.models';

/**
 * Logout returns this very object, so it must not be changed in place.
 */
const SIGNED_OUT: AuthState = { pending: false, isAdmin: false };

/** Keeps `expiredUser` until somebody signs in, because this user's unsent texts stay stored until then. */
const stillSignedOut = ({ expiredUser }: AuthState): AuthState => ({ ...SIGNED_OUT, expiredUser });

@StateStore<AuthState>(SIGNED_OUT)
export class AuthStore {
  /** A session that is open stays until the server has accepted the new sign-in. */
  @ActionReducer(Login)
  login({ errors, ...state }: AuthState, { isAdmin, fingerprint }: Login): AuthState {
    // With a user, the fingerprint and `isAdmin` of the new attempt are left out, since the
    // renewal of the open session still needs its own fingerprint. Taking `errors` out of the
    // state removes the message of the previous attempt.
    return state.user
      ? { ...state, pending: true }
      : { ...stillSignedOut(state), pending: true, isAdmin, fingerprint };
  }

  /** A session that is open stays until the customer has agreed to the account of the link. */
  @ActionReducer<Impersonate | SharedLogin>(Impersonate, SharedLogin)
  linkLogin(state: AuthState, { fingerprint }: Impersonate | SharedLogin): AuthState {
    // A link says nothing about operators, so `isAdmin` is carried over from the state.
    return state.user
      ? { ...state, pending: true }
      : { ...stillSignedOut(state), pending: true, isAdmin: state.isAdmin, fingerprint };
  }

  @ActionReducer(DropLinkLogin)
  dropLinkLogin(state: AuthState): AuthState {
    return state.user ? { ...state, pending: false } : stillSignedOut(state);
  }

  @ActionReducer(SetFingerprint)
  setFingerprint(state: AuthState, { fingerprint }: SetFingerprint): AuthState {
    return { ...state, fingerprint };
  }

  @ActionReducer(Logout)
  logout({ user }: AuthState, { hasExpired }: Logout): AuthState {
    // Only an expired session leaves its user's id behind.
    return hasExpired ? { ...SIGNED_OUT, expiredUser: user?.idContatto } : SIGNED_OUT;
  }

  @ActionReducer(LoginSuccess)
  loginSuccess({ fingerprint, isAdmin }: AuthState, action: LoginSuccess): AuthState {
    const { userInfo, anagrafiche, idAnagraficaDefault } = action;
    // Null, undefined and 0 all mean the user's own record.
    const selected = idAnagraficaDefault || userInfo.idAnagrafica;
    // Built from scratch, so `errors` and `expiredUser` disappear. The fingerprint is taken from
    // the state and has to be there before this action. For the records 1, 2 and 3, a default of 3
    // selects the third, and 9 selects none.
    return {
      fingerprint,
      isAdmin: action.isAdmin ?? isAdmin,
      pending: false,
      user: userInfo,
      anagrafica: anagrafiche.find(({ idAnagrafica }) => idAnagrafica === selected),
      shared: { anagrafica: anagrafiche },
    };
  }

  @ActionReducer(LoginFailure)
  loginFailure(state: AuthState, { payload }: LoginFailure): AuthState {
    // Without a user, the fingerprint and `isAdmin` of the failed attempt are dropped too.
    return { ...(state.user ? state : stillSignedOut(state)), pending: false, errors: payload };
  }

  @ActionReducer(LoginClearErrors)
  clearErrors({ errors, ...state }: AuthState): AuthState {
    return state;
  }

  @ActionReducer(ChangeAnagrafica)
  changeAnagrafica(state: AuthState, action: ChangeAnagrafica): AuthState {
    const chosen = state.shared?.anagrafica.find(({ idAnagrafica }) => idAnagrafica === action.idAnagrafica);
    // An id that is not in the list keeps the current record.
    return { ...state, anagrafica: chosen ?? state.anagrafica };
  }

  /** An unchanged user keeps the same state object, so that selectors report no change. */
  @ActionReducer(UpdateUserInfo)
  updateUserInfo(state: AuthState, { userInfo }: UpdateUserInfo): AuthState {
    // Only a complete user with equal content counts as unchanged. A partial one, such as just an
    // email, is merged over the current user below.
    if (!userInfo || JSON.stringify(state.user) === JSON.stringify(userInfo)) {
      return state;
    }
    return { ...state, user: { ...state.user, ...userInfo } as UserInfo };
  }
}
