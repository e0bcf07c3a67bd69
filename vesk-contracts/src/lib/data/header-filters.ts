import { AdesioneOperazione } from '@vesk-common/enums/contratto/operazione';
import { Utility } from '@vesk-common/enums/fornitura/utility';
import { TipoPersona } from '@vesk-common/enums/tipo-persona/tipo-persona';

/** What a template must be for to get an entity or a field. Without any condition all templates get it. */
export interface HeaderFilter {
  tipoPersona?: string;
  /** One of them is enough. */
  operazione?: AdesioneOperazione[];
  operazioniCount?: { min?: number; max?: number };
  /** One of them is enough. */
  utility?: Utility[];
  /** All of them are on. */
  moduli?: string[];
}

/** A kind of person that no template is for. */
export const FORCE_HIDDEN = 'FORCE_HIDDEN';

const COMPANIES: HeaderFilter = { tipoPersona: TipoPersona.Giuridica };

export const ENTITY_FILTERS: Record<string, HeaderFilter> = {
  SedeFornitura: { utility: [Utility.Energia, Utility.GAS] },
  EE: { utility: [Utility.Energia] },
  GAS: { utility: [Utility.GAS] },
  // Customers choose among the operations: of a single one there is nothing to choose.
  Info: { operazioniCount: { min: 2 } },
  Volturato: { operazione: [AdesioneOperazione.VolturaTitoloIII] },
  VolturaTitoloIII: { operazione: [AdesioneOperazione.VolturaTitoloIII] },
  VolturaTitoloIV: { operazione: [AdesioneOperazione.VolturaTitoloIV] },
  SwitchInConVoltura: { operazione: [AdesioneOperazione.SwitchInConVoltura] },
};

export const FIELD_FILTERS: Record<string, Record<string, HeaderFilter>> = {
  Anagrafica: {
    // Name and surname are those of `ContattoLegale`.
    Nome: { tipoPersona: FORCE_HIDDEN },
    Cognome: { tipoPersona: FORCE_HIDDEN },
    CFisc: COMPANIES,
    RagioneSociale: COMPANIES,
    Piva: COMPANIES,
    IdAnaForma: COMPANIES,
    CodiceTesseraDorv: { moduli: ['fen-hvc-x-022'] },
  },
  Pagamento: { Carica: { moduli: ['fen-hvc-x-024'] } },
  CoincidenzaSedi: { pdp1: { utility: [Utility.Energia, Utility.GAS] } },
  EE: { CodiceDestinatarioSDI: COMPANIES, IDAtecue: COMPANIES },
  GAS: { CodiceDestinatarioSDI: COMPANIES, IDAtecue: COMPANIES },
  VolturaTitoloIII: {
    DataLettura: { utility: [Utility.GAS] },
    LetturaContatore: { utility: [Utility.GAS] },
  },
  AidRighe: {
    ModConoscenza: { moduli: ['fen-hvc-x-026'] },
    CodicePromozionale: { moduli: ['fen-hvc-x-026'] },
  },
};
