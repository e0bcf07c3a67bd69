/*
 * Builds the form in which the retailer sets up the customers' form. Its controls are named after
 * the settings that `deliveryForm` and `selectableModes` read, such as
 * `modalitaInvioFatturaPredefinito`, so a name can't change on one side only. Two yes-or-no
 * answers decide whether a related field is shown, and the caller passes in the function that
 * makes those answers.
 */
import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlOptions, QorFormControl } from '@qor/forms/form-control';
import { qorRenderStackedGroup } from '@qor/forms/group-layout';
import { observeFormValue } from '@qor/forms/follow-siblings';
import { QorListItem } from '@qor/select/list-item';
import { SpecializedForm } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { LIST_AS_TEXT } from '../../utils/conversions';
import { deliveryModes } from './delivery-modes';

/** The billing addresses that get the email of a request. */
export const UPDATE_MODES: readonly QorListItem<string>[] = [
  { value: '0', label: "Valorizza l'email di tutte le sedi di fatturazione" },
  { value: '1', label: "Valorizza l'email delle sedi di fatturazione prive di indirizzo email" },
];

/** Makes a field with the answers "Sì" and "No". */
type YesOrNo = (value: boolean, label: string, answers: readonly QorListItem[]) => QorFormControl;

/**
 * `yes` is the value stored for "Sì". With `answers(false)`, "Sì" stores false and "No" stores
 * true, which suits a setting whose label asks the opposite of its name.
 */
const answers = (yes: boolean) => [
  { value: yes, label: 'Sì' },
  { value: !yes, label: 'No' },
];

/** The retailer's settings for the customers' form for the delivery of bills. */
export function deliverySettingsForm(
  injector: InjectorWrapper,
  form: QorFormBuilder,
  yesOrNo: YesOrNo,
): SpecializedForm {
  // One stream serves the three fields that list modes, so they share a single request.
  const modes$ = deliveryModes(injector.getHttpService());
  const severalModes = (label: string, options?: ControlOptions) =>
    form.selectMultiple(null, label, modes$, options);
  // A field is hidden when its setting has no effect: `selectableModes` ignores the available
  // modes if the mode is fixed, and `deliveryForm` uses "0" if the update choice is fixed. The
  // layout lists the names again in the order of the page, which differs from the order of the
  // controls, so a new field has to be added in both places. Of the two converted lists, `[12]` is
  // sent as the text "[12]" for `disabilitazioneAperturaTicketAnagrafica`, while the available
  // modes are sent as a list.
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
      // The label asks whether customers choose; the value is true if they don't.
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
        // Sent as a list, but stored values may be text.
        modalitaInvioFatturaDisponibili: { fromStored: LIST_AS_TEXT.fromStored },
      },
    },
  );
  return { title: 'Configurazione cambio modalità invio fattura', formGroup };
}
