/*
 * Joins a customer's bank accounts with their states of direct debit, and derives from them the
 * choices of the form and the values that follow from a choice. The joined list keeps every
 * account that was loaded; `getBancheSelezionabili` narrows it to those on offer. `toBankOptions`
 * shows that narrower list, and `followChoices` searches the same one for the chosen id, so each
 * known account offered can also be found. `toBankFields` and `toNewBankFields` then give the
 * values to write, under the same names.
 */
import { Observable, forkJoin, map } from 'rxjs';
import { QorListItem } from '@qor/select/list-item';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { Banca, getBanche } from '../../../http-requests/get-banche';
import { StatoDomiciliazione, getStatoBanche } from '../../../http-requests/get-stato-banche';
import { byLabel } from '../../../utils/by-label';
import { ContiCorrentiParameters } from './get-parameters';
import { NEW_BANK, SelectionMode, isOffered } from './selection-mode';

export interface BancaConStato extends Banca {
  /**
   * Undefined if the server reported no state for the account.
   */
  idStatoDomiciliazione?: StatoDomiciliazione;
}

export function getBancheStatoDomiciliazione(
  client: ApiHttpClient,
  idAnagrafica: number,
): Observable<BancaConStato[]> {
  // Emits once, when both requests have completed. If either fails, the whole fails, so accounts
  // never appear without their states being asked for.
  return forkJoin([getBanche(client, idAnagrafica), getStatoBanche(client, idAnagrafica)]).pipe(
    map(([banche, stati]) => {
      // Without a list of states the map is empty, and no account counts as `isDomiciliata`.
      const stateOf = new Map(
        stati?.map(({ idBanca, idStatoDomiciliazione }) => [idBanca, idStatoDomiciliazione]),
      );
      return (banche ?? []).map((banca) => ({ ...banca, idStatoDomiciliazione: stateOf.get(banca.idbanca) }));
    }),
  );
}

const { Nuova, InElaborazione, Domiciliata } = StatoDomiciliazione;

/** True if bills are paid from this account, or will be. */
export function isDomiciliata({ idStatoDomiciliazione }: BancaConStato): boolean {
  return [Nuova, InElaborazione, Domiciliata].some((state) => state === idStatoDomiciliazione);
}

/** One account for each IBAN: the one with the most advanced state of direct debit. */
export function getBancheSelezionabili(banche: readonly BancaConStato[]): BancaConStato[] {
  // States are compared by their number, and a missing account or state counts as 0.
  const stateOf = (banca?: BancaConStato) => banca?.idStatoDomiciliazione ?? 0;
  const byIban = new Map<string, BancaConStato>();
  for (const banca of banche.filter(isDomiciliata)) {
    // The comparison is strict, so of two accounts with the same IBAN and state the first stays.
    // With states 1, 3 and 3 for one IBAN, the second account wins.
    if (stateOf(banca) > stateOf(byIban.get(banca.iban))) {
      byIban.set(banca.iban, banca);
    }
  }
  return [...byIban.values()];
}

export function toBankOptions(banche: readonly BancaConStato[], mode: SelectionMode): QorListItem<number>[] {
  const existing = getBancheSelezionabili(banche).map(
    ({ idbanca, iban, descrizioneAbi, idStatoDomiciliazione }) => {
      const state = idStatoDomiciliazione === InElaborazione ? '(in elaborazione)' : '';
      return { value: idbanca, label: `${iban} ${descrizioneAbi ?? ''} ${state}` };
    },
  );
  // The entry for a new bank is added before the filter, so `isOffered` decides about it as well:
  // `OnlyExisting` removes it, `OnlyNew` leaves nothing else.
  return [...existing, { value: NEW_BANK, label: '[Nuova banca]' }]
    .filter(({ value }) => isOffered(mode, value === NEW_BANK))
    .sort(byLabel);
}

/** The values of the form after the customer has chosen a known bank account. */
export function toBankFields(banca: Banca): Record<string, unknown> {
  // Zero and undefined both become null, so two missing ids compare as equal below and give 'NO'.
  const referente = banca.idreferente || null;
  const intestatario = banca.idintestatario || null;
  // A mandate without a place gets '-', so the required field isn't left empty. Holder 7 and
  // signatory 7 give 'NO', holder 7 and signatory 9 give 'SI'.
  return {
    MandatoSepaTipo: banca.idtipoMandatoSdd,
    MandatoSepaDal: banca.mandatoValidoDal,
    MandatoSepaLuogo: banca.luogoSottoscrizioneMandato || '-',
    MandatoSepaData: banca.dataSottoscrizioneMandato,
    IBAN: banca.iban,
    IDTipologiaIncasso: banca.idtipoIncassoSdd,
    IDReferente: referente,
    IDIntestatario: intestatario,
    IntestatarioNoReferente: referente === intestatario ? 'NO' : 'SI',
  };
}

/**
 * The nulls clear what an earlier choice of bank left behind; a name left out would keep its old
 * value in `patchValue`. Both dates are taken at the time of the call. `followChoices` also picks
 * single defaults from here by control name, so the keys must match the controls.
 */
export function toNewBankFields(parameters: ContiCorrentiParameters): Record<string, unknown> {
  return {
    MandatoSepaTipo: parameters.mandatoSepaTipo,
    MandatoSepaDal: new Date(),
    MandatoSepaLuogo: null,
    MandatoSepaData: new Date(),
    IBAN: null,
    IDTipologiaIncasso: parameters.tipologiaIncassoPredefinito,
    IDReferente: null,
    IDIntestatario: null,
    IntestatarioNoReferente: 'NO',
  };
}
