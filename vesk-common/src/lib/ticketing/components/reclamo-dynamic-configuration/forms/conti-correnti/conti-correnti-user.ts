/*
 * Builds the customer's bank account form with the renderers of the first generation.
 * `createContiCorrenti` makes the controls and hands them to a callback, which joins them with the
 * layout into a group. The layout follows the order of the questions: contract lines, account,
 * holder, signatory.
 */
import { qorRenderInput } from '@qor/forms/fields/render';
import { QorLayoutField, QorLayoutSection } from '@vesk-common/framework/layout/forms/forms.service';
import { qorRenderOptions, qorRenderSelect } from '@vesk-common/framework/layout/forms/renderers';
import { SpecializedForm, SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { createContiCorrenti } from './create-conti-correnti';

/** The customer's bank account and its SEPA mandate. */
export function GetContiCorrentiUser(
  injector: InjectorWrapper,
  parameters: SpecializedFormParameters,
): SpecializedForm {
  // These entries choose how each type of field is drawn. `errorKey` is the key under which IBAN
  // errors are reported, and whatever displays them has to look for the same key.
  const fields = {
    select: qorRenderSelect,
    choice: qorRenderOptions,
    phone: qorRenderInput(),
    errorKey: 'customError',
  };
  // The group is created in a callback because its controls don't exist until
  // `createContiCorrenti` has made them.
  const formGroup = createContiCorrenti(injector, parameters, fields, (controls) =>
    injector.getQorFormsService().createFormGroup({ controls, layout: getLayout() }),
  );
  return { title: 'Conti correnti', formGroup };
}

/**
 * The last size, 4 of twelve columns, is the third in the name; the smaller sizes take a half or
 * the full width.
 */
const third = (name: string): QorLayoutField => ({ name, size: [12, 6, 6, 4] });

/**
 * The names have to match the keys of the controls. Fields that exclude each other, such as `Nome`
 * and `RagSoc`, are all listed, since the form hides those that don't apply.
 */
export function getLayout(): QorLayoutSection[] {
  return [
    { title: 'Sede', rows: [['RigheContrattoDaAssociare', 'ModalitaPagamentoEE', 'ModalitaPagamentoGAS']] },
    {
      title: 'Banca',
      rows: [
        [
          'IDBanca',
          third('MandatoSepaTipo'),
          third('MandatoSepaDal'),
          third('MandatoSepaLuogo'),
          third('MandatoSepaData'),
          third('IBAN'),
          third('IDTipologiaIncasso'),
        ],
      ],
    },
    {
      title: 'Intestatario del conto corrente',
      rows: [
        [
          'IDIntestatario',
          'TipoPersona',
          third('Nome'),
          third('Cognome'),
          'CodiceFiscale',
          'PIVA',
          'RagSoc',
          third('Telefono'),
          third('Cellulare'),
        ],
      ],
    },
    {
      title: 'Sottoscrittore del mandato',
      rows: [
        [
          'IntestatarioNoReferente',
          'IDReferente',
          'TipoPersona_Referente',
          third('Nome_Referente'),
          third('Cognome_Referente'),
          'CodiceFiscale_Referente',
          third('Telefono_Referente'),
          third('Cellulare_Referente'),
        ],
      ],
    },
  ];
}
