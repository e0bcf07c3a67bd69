/*
 * Puts the customer's bank account form together from four groups of controls. The settings are
 * read first and turned into `sources`, which the control factories and `followChoices` share. The
 * design supplies the form builder and the layout, so the same assembly can serve different looks.
 */
import { QorFormGroup } from '@qor/forms/form-group';
import { SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { LIST_AS_TEXT } from '../../utils/conversions';
import { bancaControls } from './controls/banca';
import { intestatarioControls } from './controls/intestatario';
import { sedeControls } from './controls/sede';
import { sottoscrittoreControls } from './controls/sottoscrittore';
import { followChoices } from './functions/follow-choices';
import { getParameters } from './functions/get-parameters';
import { ContiCorrentiDesign, getSources } from './sources';

/** The form for the customer's bank account and its SEPA mandate. */
export function contiCorrentiForm(
  injector: InjectorWrapper,
  parameters: SpecializedFormParameters,
  design: ContiCorrentiDesign,
): QorFormGroup {
  const sources = getSources(injector, getParameters(parameters));
  const formGroup = design.form.group(
    {
      ...sedeControls(design, sources),
      ...bancaControls(design, sources),
      ...intestatarioControls(design, sources),
      ...sottoscrittoreControls(design, sources),
    },
    design.layout,
    { conversions: { RigheContrattoDaAssociare: LIST_AS_TEXT } },
  );
  // The fields depend on each other across the four groups, so this has to wait until they are
  // joined in one form.
  followChoices(formGroup, sources);
  return formGroup;
}
