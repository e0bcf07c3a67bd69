import { ContractTemplateHeader } from '@vesk-common/adesione/models/contract-template';
import { AdesioneOperazione } from '@vesk-common/enums/contratto/operazione';
import { Utility } from '@vesk-common/enums/fornitura/utility';
import { TipoPersona } from '@vesk-common/enums/tipo-persona/tipo-persona';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';

/** The conditions for an entity or a field. A template can use it if all of them hold. */
export interface HeaderFilter {
  tipoPersona?: string;
  /** At least one of them must be in the header. */
  operazione?: AdesioneOperazione[];
  operazioniCount?: { min?: number; max?: number };
  /** At least one of them must be in the header. */
  utility?: Utility[];
  /** All of them must be on. */
  moduli?: string[];
}

/** No template has this `tipoPersona`. A field that requires it is always removed. */
export const FORCE_HIDDEN = 'FORCE_HIDDEN';

const COMPANIES: HeaderFilter = { tipoPersona: TipoPersona.Giuridica };

export const ENTITY_FILTERS: Record<string, HeaderFilter> = {
  SedeFornitura: { utility: [Utility.Energia, Utility.GAS] },
  EE: { utility: [Utility.Energia] },
  GAS: { utility: [Utility.GAS] },
  // The customer chooses the operation only if there are at least two.
  Info: { operazioniCount: { min: 2 } },
  Volturato: { operazione: [AdesioneOperazione.VolturaTitoloIII] },
  VolturaTitoloIII: { operazione: [AdesioneOperazione.VolturaTitoloIII] },
  VolturaTitoloIV: { operazione: [AdesioneOperazione.VolturaTitoloIV] },
  SwitchInConVoltura: { operazione: [AdesioneOperazione.SwitchInConVoltura] },
};

export const FIELD_FILTERS: Record<string, Record<string, HeaderFilter>> = {
  Anagrafica: {
    // Templates use the name and surname in `ContattoLegale`.
    Nome: { tipoPersona: FORCE_HIDDEN },
    Cognome: { tipoPersona: FORCE_HIDDEN },
    CFisc: COMPANIES,
    RagioneSociale: COMPANIES,
    Piva: COMPANIES,
    IdAnaForma: COMPANIES,
    CodiceTesseraDorv: { moduli: [MODULES.loyaltyCard] },
  },
  Pagamento: { Carica: { moduli: [MODULES.chargeInContract] } },
  CoincidenzaSedi: { pdp1: { utility: [Utility.Energia, Utility.GAS] } },
  EE: { CodiceDestinatarioSDI: COMPANIES, IDAtecue: COMPANIES },
  GAS: { CodiceDestinatarioSDI: COMPANIES, IDAtecue: COMPANIES },
  VolturaTitoloIII: {
    DataLettura: { utility: [Utility.GAS] },
    LetturaContatore: { utility: [Utility.GAS] },
  },
  AidRighe: {
    ModConoscenza: { moduli: [MODULES.promotions] },
    CodicePromozionale: { moduli: [MODULES.promotions] },
  },
};

type Header = Partial<ContractTemplateHeader>;

/** Removes the entities and fields that a template with this header can't use. */
export function applyContractHeaderFilters<T>(
  object: Record<string, Record<string, T>>,
  header: Header | null | undefined,
  moduli: ModuliKeys | null,
): Record<string, Record<string, T>> {
  if (!header || !Object.keys(header).length) {
    return object;
  }
  const passes = (filter: HeaderFilter = {}) => matchesFilters(filter, header, moduli);
  const entities = Object.entries(object)
    .filter(([entity]) => passes(ENTITY_FILTERS[entity]))
    .map(([entity, fields]) => {
      const allowed = Object.entries(fields).filter(([field]) => passes(FIELD_FILTERS[entity]?.[field]));
      return [entity, Object.fromEntries(allowed)] as const;
    });
  return Object.fromEntries(entities.filter(([, fields]) => Object.keys(fields).length));
}

export function matchesFilters(filter: HeaderFilter, header: Header, moduli: ModuliKeys | null): boolean {
  const operazioni = header.operazione ?? [];
  const utilities = header.utility ?? [];
  const { min, max } = filter.operazioniCount ?? {};
  return (
    (!filter.tipoPersona || filter.tipoPersona === header.tipoPersona) &&
    (!filter.operazione || filter.operazione.some((code) => operazioni.includes(code))) &&
    (!min || operazioni.length >= min) &&
    (!max || operazioni.length <= max) &&
    (!filter.utility?.length || filter.utility.some((code) => utilities.includes(code))) &&
    (!filter.moduli || filter.moduli.every((code) => moduli?.[code]))
  );
}
