import { QorFormGroup } from '@qor/forms/form-group';
import { SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { convertChoices, storeListAsText } from '../../utils/convert-values';
import { bancaControls } from './controls/banca';
import { intestatarioControls } from './controls/intestatario';
import { sedeControls } from './controls/sede';
import { sottoscrittoreControls } from './controls/sottoscrittore';
import { followChoices } from './functions/follow-choices';
import { getParameters } from './functions/get-parameters';
import { ContiCorrentiDesign, getSources } from './sources';

/** The customer's bank account and its SEPA mandate. */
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
  );
  storeListAsText(formGroup, 'RigheContrattoDaAssociare');
  convertChoices(formGroup, {
    texts: ['MandatoSepaTipo', 'IDTipologiaIncasso', 'IDIntestatario', 'IDReferente'],
    numbers: ['IDBanca', 'ModalitaPagamentoEE', 'ModalitaPagamentoGAS'],
  });
  followChoices(formGroup, sources);
  return formGroup;
}
