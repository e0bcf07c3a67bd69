import { AsyncValidatorFn, ValidatorFn } from '@angular/forms';
import { EMPTY, Observable, map, of } from 'rxjs';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { debounceTiming, debouncedAsyncValidator } from '@vesk-common/validators/debounced-async-validator';
import { ibanFormatValidator } from '@vesk-common/validators/format-validator';
import { $api } from '@vesk-common-root/api';
import { IbanCheck, checkIban } from '../../../http-requests/check-iban';
import { BancaConStato, isDomiciliata } from './banche';
import { ContiCorrentiSources } from '../sources';
import { SelectionMode } from './selection-mode';

export function getIbanPattern(moduli: ModuliKeys = {}): ValidatorFn {
  return ibanFormatValidator(
    moduli[MODULES.foreignIbans] ? /^[a-z\d]{12,31}$/i : /^it\d{2}[a-z]\d{10}[a-z\d]{12}$/i,
  );
}

/** The customer's bank accounts, or undefined before they have loaded. */
function known(banche$: ContiCorrentiSources['banche$']): BancaConStato[] | null | undefined {
  let banche: BancaConStato[] | null | undefined;
  banche$.subscribe((come) => (banche = come)).unsubscribe();
  return banche;
}

/** Refuses the IBAN of an account from which bills are paid already. Validate again once the accounts have loaded. */
export function getIbanCanInsertValidator(
  banche$: ContiCorrentiSources['banche$'],
  mode: SelectionMode,
  errorKey: string,
): ValidatorFn {
  return ({ value, dirty }) => {
    if (!value) {
      return null;
    }
    const banche = known(banche$);
    if (!banche) {
      return dirty ? { [errorKey]: 'IBAN in fase di controllo' } : null;
    }
    const isKnown = banche.some((banca) => isDomiciliata(banca) && banca.iban === value);
    const advice = mode === SelectionMode.Both ? ', selezionarlo dal menù a tendina' : '';
    return isKnown ? { [errorKey]: `IBAN già censito${advice}` } : null;
  };
}

/**
 * Asks the server whether the IBAN exists, and whether another request for it is open. Validate again once the accounts
 * have loaded, because a check that waits for them might never end.
 */
export function getIbanServerChecks(
  client: ApiHttpClient,
  idAnagrafica: number,
  banche$: ContiCorrentiSources['banche$'],
  errorKey: string,
): AsyncValidatorFn[] {
  const check = (ask: (iban: string) => Observable<IbanCheck | null | undefined>, text: string) =>
    debouncedAsyncValidator<string>(
      (iban) => ask(iban).pipe(map((answer) => (!answer || answer.isValid ? null : { [errorKey]: text }))),
      debounceTiming.fast,
    );
  const canInsert = (iban: string) =>
    client
      .get<VeskResponse<IbanCheck>>(
        $api`anagrafica/${idAnagrafica}/ticket/ticket-banche/validation/iban/${iban}`,
      )
      .pipe(veskResponseData);
  return [
    check((iban) => checkIban(client, iban), 'Il codice IBAN inserito non è valido'),
    check((iban) => {
      const banche = known(banche$);
      if (!banche) {
        return EMPTY;
      }
      // A known account needs no check.
      return banche.some((banca) => banca.iban === iban) ? of(null) : canInsert(iban);
    }, 'Il codice IBAN inserito è in elaborazione'),
  ];
}
