import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlOptions, QorFormControl } from '@qor/forms/form-control';
import { qorRenderStackedGroup } from '@qor/forms/group-layout';
import { observeFormValue } from '@qor/forms/follow-siblings';
import { QorListItem } from '@qor/select/list-item';
import { SpecializedForm } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { LIST_AS_TEXT } from '../../utils/conversions';
import { deliveryModes } from './delivery-modes';

/** Which billing addresses get an email that a customer gives. */
export const UPDATE_MODES: readonly QorListItem<string>[] = [
  { value: '0', label: "Valorizza l'email di tutte le sedi di fatturazione" },
  { value: '1', label: "Valorizza l'email delle sedi di fatturazione prive di indirizzo email" },
];

/** A question whose answer "Sì" is stored as `yes`. */
type YesOrNo = (value: boolean, label: string, answers: readonly QorListItem[]) => QorFormControl;

const answers = (yes: boolean) => [
  { value: yes, label: 'Sì' },
  { value: !yes, label: 'No' },
];

/** What operators let customers choose who want their bills in another way. */
export function deliverySettingsForm(
  injector: InjectorWrapper,
  form: QorFormBuilder,
  yesOrNo: YesOrNo,
): SpecializedForm {
  const modes$ = deliveryModes(injector.getHttpService());
  const severalModes = (label: string, options?: ControlOptions) =>
    form.selectMultiple(null, label, modes$, options);
  const formGroup = form.group(
    {
      modalitaInvioFatturaDisponibili: severalModes("Modalità invio fatture selezionabili dall'utente", {
        hidden: observeFormValue('modalitaInvioFatturaVisibile', (isFree) => isFree === false),
      }),
      modalitaInvioFatturaPredefinito: form.select(
        null,
        "Modalità invio fatture prevalorizzata all'apertura del ticket",
        modes$,
        { required: true },
      ),
      modalitaInvioFatturaVisibile: yesOrNo(
        true,
        "Consenti all'utente di modificare la modalità di invio fatture (se No verrà utilizzata la modalità di invio prevalorizzata)",
        answers(true),
      ),
      disabilitazioneAperturaTicketAnagrafica: severalModes(
        "Non consentire l'apertura del ticket per le anagrafiche con la modalità di invio fattura",
      ),
      // Asks whether customers are asked, and keeps whether they are not.
      modalitaDiAggiornamentoHidden: yesOrNo(
        false,
        "Chiedere all'utente quale modalità di valorizzazione utilizzare (se No verrà valorizzata l'email di tutte le sedi di fatturazione)",
        answers(false),
      ),
      modalitaDiAggiornamentoPrevalorizzata: form.select(
        '0',
        "Modalità di aggiornamento prevalorizzata all'apertura del ticket",
        UPDATE_MODES,
        {
          hidden: observeFormValue('modalitaDiAggiornamentoHidden', (isHidden) => isHidden === true),
          required: true,
        },
      ),
    },
    qorRenderStackedGroup([
      'modalitaInvioFatturaVisibile',
      'modalitaInvioFatturaPredefinito',
      'modalitaInvioFatturaDisponibili',
      'disabilitazioneAperturaTicketAnagrafica',
      'modalitaDiAggiornamentoHidden',
      'modalitaDiAggiornamentoPrevalorizzata',
    ]),
    {
      conversions: {
        disabilitazioneAperturaTicketAnagrafica: LIST_AS_TEXT,
        // This one goes out as a list, and may have been stored as a text.
        modalitaInvioFatturaDisponibili: { fromStored: LIST_AS_TEXT.fromStored },
      },
    },
  );
  return { title: 'Configurazione cambio modalità invio fattura', formGroup };
}
