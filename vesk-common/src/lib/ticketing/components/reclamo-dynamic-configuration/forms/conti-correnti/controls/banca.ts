import { map, of } from 'rxjs';
import { qorRenderInput } from '@qor/forms/fields/render';
import { observeFormValue } from '@qor/forms/live';
import { qorRenderData } from '@vesk-common/framework/layout/forms/renderers';
import { getOptionsFactoryFromAID } from '../../../utils/get-options-factory-from-aid';
import { toBankOptions } from '../functions/banche';
import { getIbanCanInsertValidator, getIbanPattern, getIbanServerChecks } from '../functions/iban';
import { NEW_BANK, SelectionMode } from '../functions/selection-mode';
import { ContiCorrentiSources, Controls } from '../sources';

/** The account, one of the customer's or a new one, and its mandate. */
export function bancaControls({ banche$, client, fields, parameters }: ContiCorrentiSources): Controls {
  const { applicationFieldDefinitions, idAnagrafica, idBancaSelectionMode: mode, moduli } = parameters;
  const disabled = observeFormValue('IDBanca', (id) => id !== NEW_BANK);
  const unless = (isEditable: boolean) => (isEditable ? disabled : () => of(true));
  const choicesOf = (name: string) =>
    fields.select({ optionsFactory: () => getOptionsFactoryFromAID(applicationFieldDefinitions, name) });
  return {
    IDBanca: {
      label: 'Banca',
      value: mode === SelectionMode.OnlyExisting ? null : NEW_BANK,
      required: true,
      hidden: () => of(mode === SelectionMode.OnlyNew),
      disabled: () => of(false),
      renderer: fields.select({
        optionsFactory: () => banche$.pipe(map((banche) => toBankOptions(banche, mode))),
      }),
    },
    MandatoSepaTipo: {
      label: 'Tipo Mandato SEPA',
      disabled: unless(parameters.isTipoMandatoEditable),
      renderer: choicesOf('MandatoSepaTipo'),
    },
    MandatoSepaDal: {
      label: 'Data inizio validità mandato',
      disabled: unless(parameters.isInizioValiditaEditable),
      renderer: qorRenderData(),
    },
    MandatoSepaLuogo: {
      label: 'Luogo di sottoscrizione del mandato',
      required: true,
      disabled,
      renderer: qorRenderInput(),
    },
    MandatoSepaData: {
      label: 'Data di sottoscrizione del mandato',
      disabled: unless(parameters.isDataSottoscrizioneEditable),
      renderer: qorRenderData(),
    },
    IBAN: {
      label: 'IBAN',
      required: true,
      disabled,
      validators: [getIbanPattern(moduli), getIbanCanInsertValidator(banche$, mode, fields.errorKey)],
      asyncValidators: getIbanServerChecks(client, idAnagrafica, banche$, fields.errorKey),
      revalidateOn: banche$,
      renderer: qorRenderInput({ type: 'code' }),
    },
    IDTipologiaIncasso: {
      label: fields.tipoIncasso,
      disabled: unless(parameters.isTipologiaIncassoEditable),
      renderer: choicesOf('IDTipologiaIncasso'),
    },
  };
}
