import { ActionReducer, StateStore, createStateStoreSelector } from '../store/store-class';
import { JwtApplyToken, JwtClearToken, JwtTokenExpired } from './jwt.actions';

export interface JwtState {
  access?: string;
  refresh?: string;
  /** When the access token expires. Undefined if only the server knows. */
  expiration?: Date;
  /** True while new tokens are awaited. */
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

/** Reads the claims `exp`, `sub` (user id) and `unique_name` of an access token. */
export function readClaims(accessToken: string): Pick<JwtState, 'expiration' | 'userId' | 'username'> {
  try {
    const payload = accessToken.split('.')[1].replaceAll('-', '+').replaceAll('_', '/');
    const bytes = Uint8Array.from(atob(payload), (character) => character.charCodeAt(0));
    const claims = JSON.parse(new TextDecoder().decode(bytes));
    const end = claims.exp * 1000;
    return {
      // If a new token looks expired, the phone's clock is wrong. Then only the server knows when the token expires.
      expiration: end > Date.now() ? new Date(end) : undefined,
      userId: claims.sub,
      username: claims.unique_name,
    };
  } catch {
    // A token without readable claims is used until the server refuses it.
    return {};
  }
}
