/*
 * Checks which entities and fields the header filters take away from the real `FIELD_INFO`. Each
 * case gives a header and the state of the modules, and `removedFields` turns the filtered result
 * into a list of what is gone: `EE` for a whole entity, `EE.IDAtecue` for a single field. The
 * constants group names that disappear for the same reason, and the cases combine them. A new
 * field with a filter must therefore be added to the matching group.
 */
import { ContractTemplateHeader } from '@vesk-common/adesione/models/contract-template';
import { AdesioneOperazione } from '@vesk-common/enums/contratto/operazione';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { FIELD_INFO } from '../data/field-info';
import { ENTITY_FILTERS, FIELD_FILTERS, applyContractHeaderFilters } from './header-filters';

const { Switch, SwitchInConVoltura, VolturaTitoloIII, VolturaTitoloIV } = AdesioneOperazione;

const COMPANY = { tipoPersona: 'G', utility: ['EE'], operazione: [Switch] };
/**
 * `Custom` has no filter of its own; it goes because an entity left without fields is dropped.
 */
const HIDDEN = ['Custom', 'Anagrafica.Nome', 'Anagrafica.Cognome'];
const OF_MODULES = [
  'Anagrafica.CodiceTesseraDorv',
  'Pagamento.Carica',
  'AidRighe.ModConoscenza',
  'AidRighe.CodicePromozionale',
];
/**
 * The fields of `GAS` are absent here because the case for a person has no gas, which removes that
 * entity whole.
 */
const OF_COMPANIES = [
  'Anagrafica.RagioneSociale',
  'Anagrafica.CFisc',
  'Anagrafica.Piva',
  'Anagrafica.IdAnaForma',
  'EE.CodiceDestinatarioSDI',
  'EE.IDAtecue',
];
const TRANSFERS = ['Volturato', 'VolturaTitoloIII', 'VolturaTitoloIV', 'SwitchInConVoltura'];

/** The entities and fields that are removed for this header. */
function removedFields(header: Partial<ContractTemplateHeader>, moduli: ModuliKeys | null): string[] {
  const allowed = applyContractHeaderFilters(FIELD_INFO, header, moduli);
  return Object.entries(FIELD_INFO).flatMap(([entity, fields]) =>
    allowed[entity]
      ? Object.keys(fields)
          .filter((field) => !(field in allowed[entity]))
          .map((field) => `${entity}.${field}`)
      : [entity],
  );
}

describe('the filters by template header', () => {
  // In the case of several operations, two of them satisfy the minimum for `Info`, so it stays.
  // The utility is just `EE`, so `GAS` goes, and so do the two meter reading fields, which require
  // gas.
  it.each<[string, Partial<ContractTemplateHeader>, ModuliKeys | null, string[]]>([
    ['a company', COMPANY, null, [...HIDDEN, ...OF_MODULES, ...TRANSFERS, 'Info', 'GAS']],
    [
      'a person',
      { ...COMPANY, tipoPersona: 'F' },
      null,
      [...HIDDEN, ...OF_MODULES, ...TRANSFERS, ...OF_COMPANIES, 'Info', 'GAS'],
    ],
    [
      'modules, of which one is off',
      COMPANY,
      { 'fen-hvc-x-022': true, 'fen-hvc-x-024': true, 'fen-hvc-x-026': false },
      [...HIDDEN, 'AidRighe.ModConoscenza', 'AidRighe.CodicePromozionale', ...TRANSFERS, 'Info', 'GAS'],
    ],
    [
      'several operations',
      { ...COMPANY, operazione: [VolturaTitoloIII, VolturaTitoloIV] },
      null,
      [
        ...HIDDEN,
        ...OF_MODULES,
        'SwitchInConVoltura',
        'GAS',
        'VolturaTitoloIII.LetturaContatore',
        'VolturaTitoloIII.DataLettura',
      ],
    ],
    [
      'both utilities',
      { ...COMPANY, utility: ['EE', 'GAS'], operazione: [VolturaTitoloIII, SwitchInConVoltura] },
      null,
      [...HIDDEN, ...OF_MODULES, 'VolturaTitoloIV'],
    ],
    [
      'a header without lists',
      { tipoPersona: 'G' },
      null,
      [...HIDDEN, ...OF_MODULES, ...TRANSFERS, 'Info', 'EE', 'GAS', 'SedeFornitura', 'CoincidenzaSedi.pdp1'],
    ],
  ])('remove the right fields for %s', (_for, header, moduli, expected) => {
    // Both lists are sorted because order doesn't matter, but a name listed twice would still
    // fail.
    expect(removedFields(header, moduli).sort()).toEqual(expected.sort());
  });

  it('remove nothing without a header', () => {
    // `toBe` requires the very same object: an empty header returns the input without a copy.
    expect(applyContractHeaderFilters(FIELD_INFO, {}, null)).toBe(FIELD_INFO);
  });

  it('belong to existing entities and fields', () => {
    // A misspelt name in the filters would match nothing and go unnoticed. Here its look-up gives
    // undefined, which the expectation refuses.
    const fields = Object.entries(FIELD_FILTERS).flatMap(([entity, filters]) =>
      Object.keys(filters).map((field) => FIELD_INFO[entity]?.[field]),
    );
    expect([...Object.keys(ENTITY_FILTERS).map((entity) => FIELD_INFO[entity]), ...fields]).not.toContain(
      undefined,
    );
  });
});
