/*
 * Assembles the two form groups, the customer's and the operators'. For the customer, the stored
 * settings become parameters, the parameters become sources, and four groups of controls draw on
 * these same sources. Once the group exists, the conversions of stored values are attached, and
 * `followChoices` links the fields to each other. The operators' form skips the sources and that
 * last step, as its settings don't depend on each other.
 */
import { QorFormGroup } from '@qor/forms/form-group';
import { QorLayoutSection } from '@vesk-common/framework/layout/forms/forms.service';
import { SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { convertValues, storeListAsText } from '../../utils/convert-values';
import { adminControls } from './controls/admin';
import { bancaControls } from './controls/banca';
import { intestatarioControls } from './controls/intestatario';
import { sedeControls } from './controls/sede';
import { sottoscrittoreControls } from './controls/sottoscrittore';
import { followChoices } from './functions/follow-choices';
import { getParameters } from './functions/get-parameters';
import { ContiCorrentiFields, getSources } from './sources';

/** Keys of choices, which the server also gives as numbers. */
const TEXTS = ['MandatoSepaTipo', 'IDTipologiaIncasso', 'IDIntestatario', 'IDReferente'];

/** The form for a bank account and its SEPA mandate, as each generation of requests draws it. */
export function createContiCorrenti(
  injector: InjectorWrapper,
  parameters: SpecializedFormParameters,
  fields: ContiCorrentiFields,
  layout: QorLayoutSection[],
): QorFormGroup {
  const sources = getSources(injector, getParameters(parameters), fields);
  // The controls share one flat namespace. If two groups used the same name, the later spread
  // would silently replace the earlier control.
  const controls = {
    ...sedeControls(sources),
    ...bancaControls(sources),
    ...intestatarioControls(sources),
    ...sottoscrittoreControls(sources),
  };
  const group = injector.getQorFormsService().createFormGroup({ controls, layout });
  storeListAsText(group, 'RigheContrattoDaAssociare');
  // Selects that hold text wouldn't match a stored number. { MandatoSepaTipo: 2, IDBanca: 5 }
  // becomes { MandatoSepaTipo: '2', IDBanca: 5 }: `IDBanca` holds a number and isn't in `TEXTS`.
  // Null stays null and doesn't become the text 'null'.
  convertValues(group, (stored) =>
    Object.fromEntries(
      Object.entries(stored).map(([name, value]) => [
        name,
        TEXTS.includes(name) && typeof value === 'number' ? String(value) : value,
      ]),
    ),
  );
  // Has to come after the group is created, because it subscribes to the group's controls by name.
  followChoices(group, sources);
  return group;
}

/** The form for operators who set that one up. */
export function createContiCorrentiAdmin(
  injector: InjectorWrapper,
  parameters: SpecializedFormParameters,
  fields: ContiCorrentiFields,
  layout: QorLayoutSection[],
): QorFormGroup {
  const controls = adminControls(injector, parameters, fields);
  const group = injector.getQorFormsService().createFormGroup({ controls, layout });
  storeListAsText(group, 'TipiPagamentoSelezionabili');
  return group;
}
