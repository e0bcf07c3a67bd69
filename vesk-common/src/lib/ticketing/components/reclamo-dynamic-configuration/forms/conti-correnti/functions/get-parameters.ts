import { readList } from '../../../../../utils/json-list';
import { SpecializedFormParameters } from '../../../models/specialized-form';
import { SelectionMode } from './selection-mode';

/** "F" is a person, "G" a company. */
export type TipoPersona = 'F' | 'G';

/** The retailer's settings of the request type, for one customer record. */
export interface ContiCorrentiParameters {
  idAnagrafica: number;
  /** Ids of the payment types that customers can choose. */
  tipiPagamentoSelezionabili: string[];
  /** The first values of a new mandate, and which of them the customer can change. */
  mandatoSepaTipo: string | null;
  isTipoMandatoEditable: boolean;
  isInizioValiditaEditable: boolean;
  isDataSottoscrizioneEditable: boolean;
  tipologiaIncassoPredefinito: string | null;
  isTipologiaIncassoEditable: boolean;
  idBancaSelectionMode: SelectionMode;
  intestatarioSelectionMode: SelectionMode;
  referenteSelectionMode: SelectionMode;
  /** The only kind of holder that is allowed; null allows both. */
  intestatarioTipoPersona: TipoPersona | null;
  isDisabled$: SpecializedFormParameters['isDisabled'];
  applicationFieldDefinitions: SpecializedFormParameters['applicationFieldDefinitions'];
  moduli: SpecializedFormParameters['moduli'];
}

const KINDS: Partial<Record<string, TipoPersona>> = { 0: 'F', 1: 'G' };

export function getParameters({
  anagrafica,
  dynamicConfig,
  isDisabled,
  applicationFieldDefinitions,
  moduli,
}: SpecializedFormParameters): ContiCorrentiParameters {
  const text = (key: string) => {
    const value = dynamicConfig?.[key];
    return value || value === 0 ? String(value) : null;
  };
  const flag = (key: string) => Boolean(dynamicConfig?.[key]);
  const mode = (key: string, otherwise: SelectionMode) => (text(key) ?? otherwise) as SelectionMode;
  const business = text('MandatoSepaTipoBusiness') ?? '-';
  const isBusiness = anagrafica?.tipoPersona === 'G' && business !== '-';
  return {
    idAnagrafica: anagrafica?.idAnagrafica ?? 0,
    tipiPagamentoSelezionabili: readList(dynamicConfig?.['TipiPagamentoSelezionabili']),
    mandatoSepaTipo: isBusiness ? business : text('MandatoSepaTipoPredefinito'),
    isTipoMandatoEditable: flag(isBusiness ? 'IsTipoMandatoBusinessEditable' : 'IsTipoMandatoEditable'),
    isInizioValiditaEditable: flag('IsInizioValiditaEditable'),
    isDataSottoscrizioneEditable: flag('IsDataSottoscrizioneEditable'),
    tipologiaIncassoPredefinito: text('TipologiaIncassoPredefinito'),
    isTipologiaIncassoEditable: flag('IsTipologiaIncassoEditable'),
    idBancaSelectionMode: mode('IDBancaSelectionMode', SelectionMode.OnlyNew),
    intestatarioSelectionMode: mode('IntestatarioSelectionMode', SelectionMode.Both),
    referenteSelectionMode: mode('ReferenteSelectionMode', SelectionMode.Both),
    intestatarioTipoPersona: KINDS[text('IntestatarioTipoPersona') ?? ''] ?? null,
    isDisabled$: isDisabled,
    applicationFieldDefinitions,
    moduli,
  };
}
