import { ActionReducer, StateStore } from '@dalo/store/store-class';
import { TokenReply } from '@vesk-common/auth/auth.models';
import {
  CheckMailValidationToken,
  CheckMailValidationTokenFail,
  CheckMailValidationTokenSuccess,
} from './validazione-mail.actions';

export const VALIDAZIONEMAIL_CONFIG = 'validazioneMail';

/** State of the check of a confirmation link. */
interface ValidazioneMailState {
  loading: boolean;
  loaded: boolean;
  isValid?: boolean;
  /** True when the address had already been confirmed. */
  isReturning?: boolean;
  authTokenResource?: TokenReply | null;
}

@StateStore<ValidazioneMailState>({ loading: false, loaded: false })
export class ValidazioneMailStore {
  @ActionReducer(CheckMailValidationToken)
  check(state: ValidazioneMailState): ValidazioneMailState {
    return { ...state, loading: true };
  }

  @ActionReducer(CheckMailValidationTokenSuccess)
  checkSuccess(
    _state: ValidazioneMailState,
    { validationResponse: { alreadyValidated, auth } }: CheckMailValidationTokenSuccess,
  ): ValidazioneMailState {
    return {
      loaded: true,
      loading: false,
      isValid: true,
      isReturning: alreadyValidated,
      authTokenResource: auth,
    };
  }

  @ActionReducer(CheckMailValidationTokenFail)
  checkFail(): ValidazioneMailState {
    return { loaded: false, loading: false, isValid: false };
  }
}
