/*
 * Builds the customer's form for the delivery of bills from the retailer's settings and a design.
 * All three fields share one stream of modes: it fills the choices of the mode and hides the other
 * two fields when the chosen mode sends no email.
 */
import { map } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { QorListItem } from '@qor/select/list-item';
import { MotiviReclamoDynamicConfig } from '../../../../models/motivi-reclamo';
import { SpecializedForm, SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { DeliveryModes, deliveryModes, hiddenWithoutEmail, selectableModes } from './delivery-modes';

/** The parts of the form that differ between web pages and the app. */
interface DeliveryDesign {
  form: QorFormBuilder;
  updateLabel: string;
  /**
   * "0" has to be among the values, because a fixed choice is set to it.
   */
  updateModes: readonly QorListItem<string>[];
  /** True if the preset mode stays a choice even when the retailer offers only others. */
  keepsPreset: boolean;
}

/** The form for the delivery of bills. */
export function deliveryForm(
  injector: InjectorWrapper,
  { dynamicConfig }: SpecializedFormParameters,
  design: DeliveryDesign,
): SpecializedForm {
  const config = dynamicConfig ?? {};
  const modes$ = deliveryModes(injector.getHttpService());
  // `hiddenWithoutEmail` finds the mode by the name `ModalitaInvioFatturaSelectMode` in this
  // group, so the two names have to change together.
  const formGroup = design.form.group({
    ModalitaInvioFatturaSelectMode: getModalitaInvioFatturaSelectMode(modes$, config, design),
    Email: getEmail(modes$, design.form),
    SpecificaModalitaAggiornamento: getSpecificaModalitaAggiornamento(modes$, config, design),
  });
  return { title: 'Cambio modalità invio fattura', formGroup };
}

function getModalitaInvioFatturaSelectMode(
  modes$: DeliveryModes,
  config: MotiviReclamoDynamicConfig,
  { form, keepsPreset }: DeliveryDesign,
): QorFormControl {
  // Only an explicit false locks the field; a missing setting leaves it open. The preset may be
  // text such as "2", but `hiddenWithoutEmail` compares with `===`, so the control has to hold a
  // number.
  return form.select(
    config['modalitaInvioFatturaPredefinito'] ?? null,
    'Modalità di invio fatture',
    modes$.pipe(map((modes) => modes && selectableModes(modes, config, keepsPreset))),
    { holds: 'number', disabled: config['modalitaInvioFatturaVisibile'] === false, required: true },
  );
}

function getEmail(modes$: DeliveryModes, form: QorFormBuilder): QorFormControl {
  return form.email(null, 'Email', { hidden: hiddenWithoutEmail(modes$), maxLength: 100, required: true });
}

/** The field for the billing addresses that get the new email. */
function getSpecificaModalitaAggiornamento(
  modes$: DeliveryModes,
  {
    modalitaDiAggiornamentoHidden: isFixed,
    modalitaDiAggiornamentoPrevalorizzata,
  }: MotiviReclamoDynamicConfig,
  { form, updateLabel, updateModes }: DeliveryDesign,
): QorFormControl {
  // A fixed choice is "0" even if the settings preset "1". If it is neither fixed nor preset, the
  // field starts at null and the customer has to choose.
  return form.select(
    isFixed ? '0' : (modalitaDiAggiornamentoPrevalorizzata ?? null),
    updateLabel,
    updateModes,
    {
      disabled: isFixed === true,
      hidden: hiddenWithoutEmail(modes$),
      required: true,
      triggerMode: 'full',
    },
  );
}
