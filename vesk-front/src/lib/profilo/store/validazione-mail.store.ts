import { StateStore } from '@dalo/store/store-class';
import { TokenReply } from '@vesk-common/auth/store/auth.models';

export const VALIDAZIONEMAIL_CONFIG = 'validazioneMail';

/** How the check of a mailed confirmation stands. */
export interface ValidazioneMailState {
  loading: boolean;
  loaded: boolean;
  isValid?: boolean;
  /** The address had been confirmed before. */
  isReturning?: boolean;
  authTokenResource?: TokenReply;
}

@StateStore<ValidazioneMailState>({ loading: false, loaded: false })
export class ValidazioneMailStore {}
