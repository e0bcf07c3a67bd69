/*
 * Connects the bank account forms to this module's renderers and layouts. The customer form and
 * the operator form share one set of fields, and each pairs it with its own factory, layout and
 * title.
 */
import { qorRenderInput } from '@qor/forms/fields/render';
import { qorRenderOptions, qorRenderSelect } from '@vesk-common/framework/layout/forms/renderers';
import { SpecializedForm, SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { createContiCorrenti, createContiCorrentiAdmin } from './create-conti-correnti';
import { getAdminLayout, getLayout } from './layout';
import { ContiCorrentiFields } from './sources';

/**
 * One object serves both forms: the operators' controls take only `choice` and `select` from it.
 */
const FIELDS: ContiCorrentiFields = {
  select: qorRenderSelect,
  choice: qorRenderOptions,
  phone: qorRenderInput(),
  // The lines are loaded from elsewhere, so the select gets their stream, not a finished list.
  // Several lines can be chosen at once.
  lines: (righe$) => qorRenderSelect({ multiple: true, optionsFactory: () => righe$ }),
  tipoIncasso: 'Tipo di incasso',
  errorKey: 'customError',
};

/** The customer's bank account and its SEPA mandate. */
export function GetContiCorrentiUser(
  injector: InjectorWrapper,
  parameters: SpecializedFormParameters,
): SpecializedForm {
  return {
    title: 'Conti correnti',
    formGroup: createContiCorrenti(injector, parameters, FIELDS, getLayout()),
  };
}

/** What operators let customers choose there. */
export function GetContiCorrentiAdmin(
  injector: InjectorWrapper,
  parameters: SpecializedFormParameters,
): SpecializedForm {
  return {
    title: 'Configurazione Conti correnti',
    formGroup: createContiCorrentiAdmin(injector, parameters, FIELDS, getAdminLayout()),
  };
}
