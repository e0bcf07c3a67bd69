/*
 * Checks the whole `FIELDS_SETTINGS` table: its paths, its use in formulas, and the rules,
 * choices, limits and request parameters of some fields. Each test takes a field by its path, such
 * as `EE.Pod`, and calls the functions in its settings directly with a hand-made state, so no
 * component or server takes part. Tests that depend on the day fix the clock at 2 January 2030
 * before they read anything, and give the real clock back at the end.
 */
import { Injector } from '@angular/core';
import { FieldTemplateSettings } from '@vesk-common/adesione/models/contract-template';
import { FIELD_INFO } from '@vesk-contracts/data/field-info';
import { translatePelkFromContractTemplate } from '@vesk-contracts/helpers/formula-symbols';
import { RemoteOptions } from '@vesk-contracts/models/field-settings';
import { AdesioneState, ContrattoAdesione } from '../stores/adesione-store/adesione.models';
import { adesioneInitialState } from '../stores/adesione-store/adesione.store';
import { FIELDS_SETTINGS } from './fields-settings';

const at = (path: string) => {
  const [entity, field] = path.split('.');
  return FIELDS_SETTINGS[entity][field];
};
/**
 * The casts let a test give only the parts that its rules read. `config` has nothing but the
 * template, so a rule that reads `config.adesione` needs a fuller state than this.
 */
const stateOf = (model: ContrattoAdesione, template: object = {}): AdesioneState => ({
  ...adesioneInitialState,
  config: { template } as AdesioneState['config'],
  model,
});

describe('the fields of a contract', () => {
  it('are the fields that have labels in `FIELD_INFO`', () => {
    // Turns both tables into flat lists of paths, such as `EE.Pod`. Entries that are null are left
    // out, because they stand for something that has a label but no input.
    const pathsOf = (fields: object) =>
      Object.entries(fields).flatMap(([entity, ofEntity]) =>
        Object.entries(ofEntity)
          // The card has no field: it comes from the payment gateway.
          .filter(([, field]) => field !== null)
          .map(([field]) => `${entity}.${field}`),
      );
    // Sorted, so the order of declaration doesn't matter. A field added to only one of the two
    // tables fails here.
    expect(pathsOf(FIELDS_SETTINGS).sort()).toEqual(pathsOf(FIELD_INFO).sort());
  });

  it('can be used in formulas if the template has settings for them', () => {
    const translate = (code: string) =>
      translatePelkFromContractTemplate(code, { settings: { EE: {} } }, FIELDS_SETTINGS);
    // `Pod` is a key of the `EE` settings and `Fax` isn't. The template has the entity `EE` in
    // both cases, so only the unknown field makes the second formula throw.
    expect(translate('EE.Pod == null')).toBeDefined();
    expect(() => translate('EE.Fax == null')).toThrow();
  });

  it('are hidden or read-only depending on the contract', () => {
    const withOther = { used: true, gestisciValoreLibero: true };
    const template = { settings: { EE: { PotenzaImpegnataSelezione: withOther } } };
    // Without `gestisciValoreLibero` there is no choice "Altro", and the field for a typed power
    // then stays visible whatever is selected.
    const withoutOther = { settings: { EE: { PotenzaImpegnataSelezione: { used: true } } } };
    // Each row has a path, the rule to call, the contract, the expected result and sometimes a
    // template. For example, `pdp1: 'LEG'` isn't "X", so the supply's own address is hidden, while
    // `pdp1: 'X'` shows it.
    const cases: [string, 'hidden' | 'readonly', ContrattoAdesione, boolean, object?][] = [
      ['SedeFornitura.Luogo', 'hidden', {}, true],
      ['SedeFornitura.Luogo', 'hidden', { CoincidenzaSedi: { pdp1: 'LEG', FAT: 'X' } }, true],
      ['SedeFornitura.Luogo', 'hidden', { CoincidenzaSedi: { pdp1: 'X' } }, false],
      ['SedeFornitura.Luogo', 'readonly', { Info: { Operazione: 'Switch' } }, false],
      ['SedeFatturazione.Email', 'hidden', { CoincidenzaSedi: { FAT: 'X' } }, false],
      ['ContattoLegale.CanaliContatto', 'hidden', { Anagrafica: { PrivacyCommerciale: false } }, true],
      ['ContattoLegale.CanaliContatto', 'hidden', { Anagrafica: { PrivacyCommerciale: true } }, false],
      ['EE.PotenzaImpegnataLibero', 'hidden', { EE: { PotenzaImpegnataSelezione: 3 } }, true, template],
      ['EE.PotenzaImpegnataLibero', 'hidden', { EE: { PotenzaImpegnataSelezione: -1 } }, false, template],
      ['EE.PotenzaImpegnataLibero', 'hidden', { EE: { PotenzaImpegnataSelezione: 3 } }, false, withoutOther],
    ];
    for (const [path, rule, model, expected, ofTemplate = { settings: {} }] of cases) {
      // Works only for rules that are plain functions of the state. Rules with a `selector` and a
      // `remapFnFactory`, like those of the payments, can't be called this way.
      const projection = at(path)[rule] as (state: AdesioneState) => unknown;
      // All cases share one test, so the message names the path and the contract that failed.
      expect(projection(stateOf(model, ofTemplate)), `${path} ${JSON.stringify(model)}`).toBe(expected);
    }
  });

  // Each row has a path, the server's rows, the template's settings and the expected pairs of
  // label and value. Null rows mark a list that comes from the template alone. The allowed value
  // '1' is text but matches the numeric id 1, and the offered value stays the number.
  it.each<[string, object[] | null, FieldTemplateSettings, [string, unknown][]]>([
    ['EE.PotenzaImpegnataSelezione', null, { gestisciValoreLibero: true }, [['Altro', -1]]],
    ['AidRighe.ModConoscenza', null, {}, []],
    ['Pagamento.Carica', null, {}, []],
    [
      'Pagamento.Carica',
      null,
      { valoriAmmessi: [50, 100] },
      [
        ['50 €', 50],
        ['100 €', 100],
      ],
    ],
    ['EE.IdTensione', [{ iDeneTensione: 1, valore: '220 V' }], {}, []],
    [
      'EE.IdTensione',
      [
        { iDeneTensione: 1, valore: '220 V' },
        { iDeneTensione: 2, valore: '380 V' },
      ],
      { valoriAmmessi: ['1'] },
      [['220 V', 1]],
    ],
    [
      'Anagrafica.IdAnaForma',
      [
        { idAnaForma: 'PA', sigla: '', descrizione: 'Ente pubblico' },
        { idAnaForma: 'SPA', sigla: 'S.p.A.', descrizione: 'Società per azioni' },
        { idAnaForma: 'SRL', sigla: 'S.r.l.', descrizione: 'Responsabilità limitata' },
      ],
      { valoriAmmessi: ['PA', 'SPA'] },
      [
        ['Ente pubblico', 'PA'],
        ['S.p.A. - Società per azioni', 'SPA'],
      ],
    ],
    [
      'VolturaTitoloIV.IdTipoVoltura',
      [
        { idTipoVoltura: 1, descrizione: 'Decesso', isDom: true },
        { idTipoVoltura: 2, descrizione: 'Fusione', isBiz: true },
      ],
      {},
      [['Fusione', 2]],
    ],
  ])('%s offers what the template allows', (path, rows, settings, choices) => {
    const values = at(path).options?.values as (...args: unknown[]) => { label: string; value: unknown }[];
    // "G" is a company, so the list of transfers keeps "Fusione", which has `isBiz`, and drops
    // "Decesso", which has only `isDom`.
    const company = stateOf({}, { header: { tipoPersona: 'G' } });
    const offered = rows ? values(rows, settings, company) : values(settings);
    expect(offered.map(({ label, value }) => [label, value])).toEqual(choices);
  });

  it('have date limits, which the template can replace', () => {
    vi.useFakeTimers({ now: new Date(2030, 0, 2) });
    // A limit is either a fixed value or a function of the injector and the template's settings.
    // The limits tested here inject nothing, so `Injector.NULL` is enough.
    const limits = (path: string, settings: FieldTemplateSettings = {}) =>
      [at(path).dateOptions?.minDate, at(path).dateOptions?.maxDate].map((limit) =>
        typeof limit === 'function' ? limit(Injector.NULL, settings) : limit,
      );
    // Months count from 0, so these are 2 January 1910 and 2 January 2012: 120 and 18 years before
    // the fixed day.
    const birth = [new Date(1910, 0, 2), new Date(2012, 0, 2)];
    expect(limits('ContattoLegale.NascitaData')).toEqual(birth);
    const maxDate = new Date(2000, 0, 1);
    expect(limits('ContattoLegale.NascitaData', { maxDate })).toEqual([birth[0], maxDate]);
    expect(limits('Pagamento.DataSottoscrizione')).toEqual([new Date(2027, 0, 2), new Date(2030, 0, 2)]);
    vi.useRealTimers();
  });

  it('load their lists for the right town and day', () => {
    // `Object.entries` also runs getters, so `dataStipula` gets its date at this moment. The
    // values come in the order in which the parameters are declared.
    const paramsOf = (path: string, model: ContrattoAdesione) =>
      Object.entries((at(path).options as RemoteOptions).params ?? {}).map(([, value]) =>
        typeof value === 'function' ? value(stateOf(model)) : value,
      );
    const SedeLegale = { Luogo: 'IT|RM|7' };
    // The town's id is the third part of `Luogo`. "IT|RM" has none, which gives null and not an
    // empty or wrong id.
    expect(paramsOf('SedeLegale.Cap', { SedeLegale: { Luogo: 'IT|RM' } })).toEqual([null]);
    expect(paramsOf('SedeLegale.Cap', { SedeLegale })).toEqual(['7']);

    vi.useFakeTimers({ now: new Date(2030, 0, 2) });
    const today = new Date();
    expect(paramsOf('GAS.IdDistributore', { SedeLegale })).toEqual([today, '7']);
    // The supply's own town, 9, comes before the town of the registered office, 7.
    expect(paramsOf('GAS.IdDistributore', { SedeLegale, SedeFornitura: { Luogo: 'IT|MI|9' } })).toEqual([
      today,
      '9',
    ]);
    vi.useRealTimers();
  });
});
