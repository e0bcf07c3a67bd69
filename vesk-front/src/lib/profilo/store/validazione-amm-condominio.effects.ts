import { Injectable } from '@angular/core';
import { ConfirmationEffects } from './confirmation.effects';
import {
  CheckValidationTokenAmmCondominio,
  CheckValidationTokenAmmCondominioFail,
  CheckValidationTokenAmmCondominioSuccess,
} from './validazione-amm-condominio.actions';

@Injectable()
export class ValidazioneAmmCondominioEffects extends ConfirmationEffects {
  readonly CheckValidationTokenAmmCondominio$ = this.confirm(
    CheckValidationTokenAmmCondominio,
    CheckValidationTokenAmmCondominioSuccess,
    CheckValidationTokenAmmCondominioFail,
    'ValidazioneAmmCondominio',
  );
  readonly CheckValidationTokenAmmCondominioSuccess$ = this.answerSuccess(
    CheckValidationTokenAmmCondominioSuccess,
  );
  readonly CheckValidationTokenAmmCondominioFail$ = this.answerFailure(CheckValidationTokenAmmCondominioFail);
}
