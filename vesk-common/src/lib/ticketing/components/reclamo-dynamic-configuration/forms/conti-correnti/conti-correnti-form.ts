import { QorFormGroup } from '@qor/forms/form-group';
import { SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { convertValues, storeListAsText } from '../../utils/convert-values';
import { bancaControls } from './controls/banca';
import { intestatarioControls } from './controls/intestatario';
import { sedeControls } from './controls/sede';
import { sottoscrittoreControls } from './controls/sottoscrittore';
import { followChoices } from './functions/follow-choices';
import { getParameters } from './functions/get-parameters';
import { ContiCorrentiDesign, getSources } from './sources';

/** The server also gives one as the other, and a choice is found by its own kind alone. */
const TEXTS = ['MandatoSepaTipo', 'IDTipologiaIncasso', 'IDIntestatario', 'IDReferente'];
const NUMBERS = ['IDBanca', 'ModalitaPagamentoEE', 'ModalitaPagamentoGAS'];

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
  convertValues(formGroup, (stored) =>
    Object.fromEntries(Object.entries(stored).map(([name, value]) => [name, toHeld(name, value)])),
  );
  followChoices(formGroup, sources);
  return formGroup;
}

function toHeld(name: string, value: unknown): unknown {
  if (typeof value === 'number' && TEXTS.includes(name)) {
    return String(value);
  }
  return typeof value === 'string' && NUMBERS.includes(name) ? Number(value) || null : value;
}
