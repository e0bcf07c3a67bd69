/*
 * Builds the choice of a bank account and the fields that depend on it. `IDBanca` steers the
 * others: they can be edited only while a new bank is chosen, and some only if the operators'
 * settings allow it too. The controls don't fill each other in; `followChoices` does that when
 * `IDBanca` changes. The IBAN checks read the known banks, which load later, so they run again
 * whenever `banche$` emits.
 */
import { map } from 'rxjs';
import { observeFormValue } from '@qor/forms/follow-siblings';
import { getOptionsFactoryFromAID } from '../../../utils/get-options-factory-from-aid';
import { toBankOptions } from '../functions/banche';
import { getIbanCanInsertValidator, getIbanPattern, getIbanServerChecks } from '../functions/iban';
import { NEW_BANK, SelectionMode } from '../functions/selection-mode';
import { ContiCorrentiDesign, ContiCorrentiSources } from '../sources';

/** The fields of the bank account, a known or a new one, and of its mandate. */
export function bancaControls(
  { form, ibanErrorKey, labelTipologiaIncasso }: ContiCorrentiDesign,
  { banche$, client, parameters }: ContiCorrentiSources,
) {
  const { applicationFieldDefinitions, idAnagrafica, idBancaSelectionMode: mode, moduli } = parameters;
  const choicesOf = (name: string) => getOptionsFactoryFromAID(applicationFieldDefinitions, name);
  // A missing list is passed on as it is, so "not loaded" stays distinct from "no banks". An empty
  // list still goes through `toBankOptions`, which can add the entry for a new bank.
  const banche = banche$.pipe(map((all) => all && toBankOptions(all, mode)));
  // True also while no bank is chosen, because null isn't `NEW_BANK` either.
  const disabled = observeFormValue('IDBanca', (id) => id !== NEW_BANK);
  // A setting of false locks the field for good, even for a new bank. With true, the field follows
  // the chosen bank.
  const unless = (isEditable: boolean) => ({ disabled: isEditable ? disabled : true });
  // The option keys are text, so these selects hold text. `createContiCorrenti` converts stored
  // numbers to match.
  const choice = (isEditable: boolean) => ({ ...unless(isEditable), holds: 'text' as const });
  return {
    IDBanca: form.select(mode === SelectionMode.OnlyExisting ? null : NEW_BANK, 'Banca', banche, {
      holds: 'number',
      disabled: false,
      hidden: mode === SelectionMode.OnlyNew,
      required: true,
      triggerMode: 'full',
    }),
    MandatoSepaTipo: form.select(
      null,
      'Tipo Mandato SEPA',
      choicesOf('MandatoSepaTipo'),
      choice(parameters.isTipoMandatoEditable),
    ),
    MandatoSepaDal: form.date(
      null,
      'Data inizio validità mandato',
      unless(parameters.isInizioValiditaEditable),
    ),
    MandatoSepaLuogo: form.input(null, 'Luogo di sottoscrizione del mandato', { disabled, required: true }),
    MandatoSepaData: form.date(
      null,
      'Data di sottoscrizione del mandato',
      unless(parameters.isDataSottoscrizioneEditable),
    ),
    IBAN: form.code(null, 'IBAN', {
      disabled,
      required: true,
      validators: [getIbanPattern(moduli), getIbanCanInsertValidator(banche$, mode, ibanErrorKey)],
      asyncValidators: getIbanServerChecks(client, idAnagrafica, banche$, ibanErrorKey),
      revalidateOn: banche$,
    }),
    IDTipologiaIncasso: form.select(
      null,
      labelTipologiaIncasso,
      choicesOf('IDTipologiaIncasso'),
      choice(parameters.isTipologiaIncassoEditable),
    ),
  };
}
