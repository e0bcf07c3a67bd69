/*
 * Builds the retailer's settings for the bank account form. `adminControls` makes the controls
 * with the renderers given here, and the layout places them in titled sections by name. The list
 * of payment types gets its text conversion last, on the finished group.
 */
import { QorLayoutField, QorLayoutSection } from '@vesk-common/framework/layout/forms/forms.service';
import { qorRenderOptions, qorRenderSelect } from '@vesk-common/framework/layout/forms/renderers';
import { SpecializedForm, SpecializedFormParameters } from '../../models/specialized-form';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { storeListAsText } from '../../utils/convert-values';
import { adminControls } from './controls/admin';

/** What customers may choose in the form for their bank account. */
export function GetContiCorrentiAdmin(
  injector: InjectorWrapper,
  parameters: SpecializedFormParameters,
): SpecializedForm {
  const fields = { choice: qorRenderOptions, select: qorRenderSelect };
  const formGroup = injector
    .getQorFormsService()
    .createFormGroup({ controls: adminControls(injector, parameters, fields), layout: getAdminLayout() });
  // This needs the created group, because the conversion is set up for one of its controls by
  // name.
  storeListAsText(formGroup, 'TipiPagamentoSelezionabili');
  return { title: 'Configurazione Conti correnti', formGroup };
}

/**
 * Of twelve columns, 6 make the half that the name promises.
 */
const half = (name: string): QorLayoutField => ({ name, size: [12, 6] });

/**
 * A name here has to match a key of the controls from `adminControls`, since the names are the
 * sole link between layout and controls. The eight settings for a new account share one row entry.
 */
function getAdminLayout(): QorLayoutSection[] {
  return [
    { title: 'Sede', rows: [['TipiPagamentoSelezionabili']] },
    { title: 'Banca', rows: [['IDBancaSelectionMode']] },
    {
      title: 'Nuova banca',
      rows: [
        [
          half('MandatoSepaTipoPredefinito'),
          half('IsTipoMandatoEditable'),
          half('MandatoSepaTipoBusiness'),
          half('IsTipoMandatoBusinessEditable'),
          half('TipologiaIncassoPredefinito'),
          half('IsTipologiaIncassoEditable'),
          half('IsInizioValiditaEditable'),
          half('IsDataSottoscrizioneEditable'),
        ],
      ],
    },
    {
      title: 'Intestatario e sottoscrittore',
      rows: [['IntestatarioSelectionMode', 'IntestatarioTipoPersona', 'ReferenteSelectionMode']],
    },
  ];
}
