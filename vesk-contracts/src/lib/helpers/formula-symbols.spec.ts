/*
 * Checks how the settings of a template become symbols for formulas. A small `FIELDS` replaces the
 * real field definitions as the last argument, so the results depend on nothing but the data here.
 * One table covers all its entities and serves the tests of types, labels and lists; the last test
 * builds a smaller table and also translates and evaluates a formula with the same settings.
 */
import { FieldTemplateSettings } from '@vesk-common/adesione/models/contract-template';
import { isFormulaTrue } from '@vesk-common/expressions/formula';
import { FieldsSettings } from '../models/field-settings';
import {
  SymbolType,
  getSymbolTableFromContractTemplate,
  translatePelkFromContractTemplate,
} from './formula-symbols';

const MARKETS = [
  { label: 'Libero', value: 2 },
  { label: 'Maggior tutela', value: 1 },
];
/**
 * The two `IdMercatoProvenienza` fields differ in the type of their values, number and string,
 * which leads to different symbol types. `Operazione` computes its list from the settings of the
 * template.
 */
const FIELDS: FieldsSettings = {
  Info: {
    Operazione: {
      type: 'radio',
      options: { values: (settings: FieldTemplateSettings) => settings.optionsOverride ?? [] },
    },
  },
  EE: {
    Pod: { type: 'text' },
    EnergiaAnno: { type: 'number' },
    IdMercatoProvenienza: { type: 'radio', options: { values: MARKETS } },
    IdTensione: { type: 'select', options: { remoteApi: 'tensioni' } },
  },
  GAS: {
    Pdr: { type: 'text' },
    IdMercatoProvenienza: { type: 'radio', options: { values: [{ label: 'Libero', value: 'L' }] } },
  },
  AidRighe: { ConfermaRecesso: { type: 'checkbox', options: { values: [{ label: 'Sì', value: true }] } } },
  VolturaTitoloIII: { DataLettura: { type: 'date' } },
  VociOpzionali: { VociEE: { type: 'vociEE' } },
};

describe('the symbols of formulas', () => {
  const operations = [{ label: 'Cambio', value: 'Switch' }];
  // Empty settings are enough for an entity to take part. `Custom` is not in `FIELDS` and yields
  // no symbols.
  const everything = {
    ...Object.fromEntries(Object.keys(FIELDS).map((entity) => [entity, {}])),
    Custom: {},
    Info: { Operazione: { optionsOverride: operations } },
  };
  const table = getSymbolTableFromContractTemplate({ settings: everything }, FIELDS);

  it('have the types of their fields', () => {
    // `SymbolType[type]` turns the enum's number back into its name. `VociOpzionali.VociEE` is
    // missing from the expected list because its type, `vociEE`, yields no symbol.
    expect([...table].map(([name, { type }]) => [name, SymbolType[type]])).toEqual([
      ['Info.Operazione', 'StringEnum'],
      ['EE.Pod', 'String'],
      ['EE.EnergiaAnno', 'Numeric'],
      ['EE.IdMercatoProvenienza', 'NumericEnum'],
      ['EE.IdTensione', 'StringEnum'],
      ['GAS.Pdr', 'String'],
      ['GAS.IdMercatoProvenienza', 'StringEnum'],
      ['AidRighe.ConfermaRecesso', 'Boolean'],
      ['VolturaTitoloIII.DataLettura', 'Date'],
    ]);
  });

  it('have labels, and the values of their lists', () => {
    const market = table.get('EE.IdMercatoProvenienza');
    expect(market).toMatchObject({
      scope: 'Dati tecnici EE',
      label: 'Mercato di provenienza',
      enumeration: { name: 'EE_IdMercatoProvenienza' },
    });
    // Values are compared with their type: 2 finds `Libero`, the string `2` finds nothing.
    expect([2, '2'].map((value) => market?.enumeration?.findByValue(value))).toEqual([MARKETS[0], undefined]);
    // The search text doesn't narrow the list: no label contains an x, yet both markets are
    // returned.
    expect(market?.enumeration?.findBySearch('x')).toEqual(MARKETS);
    expect(table.get('Info.Operazione')?.enumeration?.findBySearch('')).toEqual(operations);
    // The values of a list with a `remoteApi` aren't known here, so its enumeration exists but is
    // empty.
    expect(table.get('EE.IdTensione')?.enumeration?.findBySearch('')).toEqual([]);
  });

  it('exist for fields without settings, but not for entities without settings', () => {
    const settings = { Info: {}, EE: {}, GAS: null };
    const few = getSymbolTableFromContractTemplate({ settings }, FIELDS);
    // `Info` gives one symbol and `EE` four, although no field has settings. `GAS` is null and
    // gives none, like the entities that are absent.
    expect([...few.keys()].map((name) => name.split('.')[0])).toEqual(['Info', 'EE', 'EE', 'EE', 'EE']);
    expect(few.get('Info.Operazione')?.enumeration?.findBySearch('')).toEqual([]);
    // A formula that names a field outside the table is refused during translation, before any
    // evaluation.
    expect(() => translatePelkFromContractTemplate('GAS.Pdr==null', { settings }, FIELDS)).toThrow();
    const formula = translatePelkFromContractTemplate('EE.IdMercatoProvenienza==2', { settings }, FIELDS);
    expect(isFormulaTrue(formula, { EE: { IdMercatoProvenienza: 2 } })).toBe(true);
  });
});
