/*
 * Checks the code of a supply point, first its format and then on the server with a question that
 * depends on the contract. For a transfer it asks whether the supply can be taken over, otherwise
 * whether it is already supplied. The other data come from the store, and a change of the
 * operation, the previous customer or the kind of transfer starts the check again.
 */
import { Injector } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { Store } from '@ngrx/store';
import { Observable, identity, map, of, switchMap, timer } from 'rxjs';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { VolturaCheck } from '@vesk-common/adesione/models/adesione';
import { Utility } from '@vesk-common/enums/fornitura/utility';
import { FieldValidatorSet } from '@vesk-contracts/models/field-settings';
import { ZELK_ERRORS } from '../const/zelk-errors';
import { isTransfer } from '../helpers/is-transfer';
import { AdesioneState } from '../stores/adesione-store/adesione.models';
import {
  VALIDATION_DEBOUNCE,
  currentAdesione,
  isWrong,
  refuseUnchecked,
  whenChanged,
} from './contract-values';
import { PdrFormatValidator, PodFormatValidator } from './formats';

/**
 * Keyed by utility, so that both share one check and differ only in format and errors.
 */
const POINTS = {
  [Utility.Energia]: {
    validators: PodFormatValidator,
    exists: ZELK_ERRORS.podExists,
    nonVolturabile: ZELK_ERRORS.podNonVolturabile,
  },
  [Utility.GAS]: {
    validators: PdrFormatValidator,
    exists: ZELK_ERRORS.pdrExists,
    nonVolturabile: ZELK_ERRORS.pdrNonVolturabile,
  },
};

/** In a transfer, the server must allow it. Otherwise the retailer must not have the supply yet. */
export const PDP_VALIDATOR_FACTORY =
  (utility: Utility) =>
  (injector: Injector): FieldValidatorSet => {
    const store = injector.get(Store);
    const { validators, exists, nonVolturabile } = POINTS[utility];
    return {
      validators,
      // Angular drops a running async validator when it starts a new one, so the timer works as a
      // debounce. The control is passed on because the check of a transfer also needs its root.
      asyncValidators: (control) =>
        timer(VALIDATION_DEBOUNCE).pipe(
          switchMap(() => {
            const client = injector.get(AdesioneRepository);
            // Read after the wait, so changes made during the 300 ms are included.
            const state = currentAdesione(store);
            // Only a clear `false` or `true` leads to an error; an answer such as null lets the
            // code pass.
            return isTransfer(state.model)
              ? isVolturabile(client, control, state).pipe(
                  map((isFree) => (isFree === false ? nonVolturabile.factory(false) : null)),
                )
              : client
                  .getPpdExists(control.value ?? '', idProdottoOf(state))
                  .pipe(map((isSupplied) => (isSupplied === true ? exists.factory(true) : null)));
          }),
          // The server is also asked about an empty code, which may be saved unchecked.
          control.value ? refuseUnchecked : identity,
        ),
      revalidateOn: whenChanged(store, {
        Info: ['Operazione'],
        Volturato: ['Piva', 'IdAnagrafica', 'CFisc'],
        VolturaTitoloIII: ['IdTipoVoltura'],
      }),
    };
  };

/** True as long as the data for the server's check are missing. */
function isVolturabile(
  client: AdesioneRepository,
  { value, root }: AbstractControl,
  state: AdesioneState,
): Observable<boolean> {
  const { Piva, CFisc, IdAnagrafica } = (state.model.Volturato ?? {}) as Record<string, string | null>;
  const tipoVoltura = state.model.VolturaTitoloIII?.IdTipoVoltura as VolturaCheck['tipoVoltura'];
  // One of the three identifiers of the previous customer is enough. The question waits until
  // then, and `revalidateOn` repeats the check when the data arrive.
  if (!value || !tipoVoltura || !(Piva || CFisc || IdAnagrafica)) {
    return of(true);
  }
  // Malformed customer data can't lead to a useful answer, so the code is refused without a
  // request. A field that isn't in this form counts as not wrong, and so does one that is only
  // unchecked.
  if (isWrong(root.get('Volturato.Piva')) || isWrong(root.get('Volturato.CFisc'))) {
    return of(false);
  }
  return client.pdpIsVolturabile({
    pdp: value,
    codFiscale: CFisc,
    partitaIva: Piva,
    idAnagrafica: IdAnagrafica,
    tipoVoltura,
    idAdesione: state.config?.adesione.idAdesione,
    idProdotto: idProdottoOf(state),
  });
}

/** The server needs any product of the offer, also one for the other utility. */
function idProdottoOf({ config }: AdesioneState): number | null {
  // Looks at the first product only and prefers its electricity id. With `{ idProdottoGAS: 8 }`
  // the result is 8, also for a POD; without products it is null.
  const prodotto = config?.adesione.adesioneProdotti[0];
  return prodotto?.idProdottoEE ?? prodotto?.idProdottoGAS ?? null;
}
