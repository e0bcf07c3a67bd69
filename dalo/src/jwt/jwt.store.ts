import { ActionReducer, StateStore, createStateStoreSelector } from '../store/store-class';
import { JwtApplyToken, JwtClearToken, JwtTokenExpired } from './jwt.actions';

export interface JwtState {
  /** Access token, sent with every authenticated request. */
  access?: string;
  refresh?: string;
  /** When the access token stops being accepted. */
  expiration?: Date;
  /** New tokens were asked for and have not arrived. */
  expired: boolean;
  userId?: string;
  username?: string;
}

const SIGNED_OUT: JwtState = { expired: false };

@StateStore<JwtState>(SIGNED_OUT)
export class JwtStore {
  static readonly $state$ = createStateStoreSelector<JwtState>(JwtStore);

  @ActionReducer(JwtApplyToken)
  apply(_state: JwtState, { token }: JwtApplyToken): JwtState {
    return { access: token.access, refresh: token.refresh, expired: false, ...readClaims(token.access) };
  }

  @ActionReducer(JwtClearToken)
  clear(): JwtState {
    return SIGNED_OUT;
  }

  @ActionReducer(JwtTokenExpired)
  expire(state: JwtState): JwtState {
    return { ...state, expired: true };
  }
}

/** The claims that the server writes into its access tokens: `exp`, `sub` (user id) and `unique_name`. */
export function readClaims(accessToken: string): Pick<JwtState, 'expiration' | 'userId' | 'username'> {
  try {
    const payload = accessToken.split('.')[1].replaceAll('-', '+').replaceAll('_', '/');
    const bytes = Uint8Array.from(atob(payload), (character) => character.charCodeAt(0));
    const claims = JSON.parse(new TextDecoder().decode(bytes));
    const end = claims.exp * 1000;
    return {
      // Nobody hands out an expired token: the phone's clock is wrong, and only the server can tell the end.
      expiration: end > Date.now() ? new Date(end) : undefined,
      userId: claims.sub,
      username: claims.unique_name,
    };
  } catch {
    // An opaque token is as good: it is used until the server refuses it.
    return {};
  }
}
