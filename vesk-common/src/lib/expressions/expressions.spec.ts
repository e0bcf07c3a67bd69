/*
 * Checks the two expression languages that share one parser and evaluator: those of a request's
 * field, which read its value, group and state, and the formulas of contract templates, which read
 * `Entity.Field` symbols. Each table row pairs a text with its value, or with FAULT where parsing
 * or evaluating has to throw. The last test covers how broken formulas fall back and are logged.
 */
import { evaluateFieldExpression, parseFieldExpression } from './field-expression';
import { evaluateFormula, isFormulaTrue, parseFormula } from './formula';

/**
 * A symbol of its own, because some rows expect undefined as a proper result.
 */
const FAULT = Symbol('fault');

function orFault(run: () => unknown): unknown {
  try {
    return run();
  } catch {
    return FAULT;
  }
}

describe('expressions of a field', () => {
  // Each call makes a new Date. A and B are therefore the same day but different objects: `==`
  // gives false, while `>=` compares their times and gives true.
  const day = (date: number) => new Date(2024, 0, date);
  const formValue = {
    T: 'ALTRO',
    Città: 'Roma',
    N: '10',
    M: '9',
    E: null,
    A: day(5),
    B: day(5),
    L: ['a', 'b'],
  };
  const field = { value: 5, formValue, idStatoReclamo: 0 };

  it.each<[string, unknown]>([
    ['1+2*3-4-5', -2],
    ['-(2.5 + 1e1) % 5', -2.5],
    ["value>9?'a':value>3?'b':'c'", 'b'],
    [`'l\\'altro' + "\\""`, `l'altro"`],
    ["formValue.T=='ALTRO'&&!formValue.E", true],
    ["formValue['Città'][0]+formValue.Città.length", 'R4'],
    ['idStatoReclamo==0', true],
    ['formValue.N<formValue.M', true],
    ['formValue.N>9', true],
    ['formValue.N==10', true],
    ['formValue.N===10', false],
    ['formValue.N+1', '101'],
    ['+formValue.N+1', 11],
    ['formValue.E==0', false],
    ['formValue.E<1', true],
    ['formValue.X==null', true],
    ['formValue.X.length', FAULT],
    ['formValue.X&&formValue.X.length', undefined],
    ['formValue.A==formValue.B', false],
    ['formValue.A>=formValue.B', true],
    ['formValue.A+1', day(5).getTime() + 1],
    ["'n. '+formValue.X", FAULT],
    ["'n. '+formValue.A", FAULT],
    ["'n. '+formValue.E", 'n. '],
    ['formValue.L[1]', 'b'],
    ['formValue.L==formValue.L[0]', false],
    ['formValue.L.constructor', undefined],
    ["formValue['__proto__']", undefined],
    ['control.value', 5],
    ['control.parent', FAULT],
    ['control', FAULT],
    ['window', FAULT],
    ['toString', FAULT],
    ['true||window', true],
    ['alert(1)', FAULT],
    ['value=6', FAULT],
    ['value;value', FAULT],
    ['(value', FAULT],
    ["'value", FAULT],
    ['', FAULT],
    [`'${'a'.repeat(9_998)}'+'aa'`, FAULT],
    [`${' '.repeat(10_000)}1`, FAULT],
  ])('%.60s', (text, result) => {
    // Parsing runs inside `orFault` as well, so FAULT doesn't tell a syntax error from a failed
    // evaluation.
    expect(orFault(() => evaluateFieldExpression(parseFieldExpression(text), field))).toEqual(result);
  });

  it('tells a new request of the second generation by its missing state', () => {
    // In JavaScript undefined == 0 is false, whereas the state 0 in the table above gives true.
    const ticket = { ...field, idStatoReclamo: undefined };
    expect(evaluateFieldExpression(parseFieldExpression('idStatoReclamo==0'), ticket)).toBe(false);
  });
});

describe('formulas of a contract template', () => {
  const symbols = new Set([
    'EE.IdMercatoProvenienza',
    'Anagrafica.PrivacyCommerciale',
    'Anagrafica.Nascita',
    'ContattoLegale.Email',
    'ContattoLegale.Cognome',
  ]);
  // ContattoLegale is absent, so its fields read as null. An empty text counts as null too, which
  // makes `ContattoLegale.Email==''` true.
  const contract = {
    EE: { IdMercatoProvenienza: 2 },
    Anagrafica: { PrivacyCommerciale: true, Nascita: new Date(1980, 0, 1), Email: '' },
  };

  it.each<[string, unknown]>([
    ['EE.IdMercatoProvenienza==2', true],
    ["EE.IdMercatoProvenienza!=='2'", false],
    ["EE.IdMercatoProvenienza!='L'", FAULT],
    ['Anagrafica.PrivacyCommerciale==true', true],
    ["'Sì'!=Anagrafica.PrivacyCommerciale", FAULT],
    ["Anagrafica.Nascita!='1980-01-01'", FAULT],
    ["ContattoLegale.Email==''", true],
    ["ContattoLegale.Cognome!='Rossi'", true],
  ])('%s', (text, result) => {
    expect(orFault(() => evaluateFormula(parseFormula(text, symbols), contract))).toBe(result);
  });

  it.each(['GAS.Pdr==null', 'true||GAS.Pdr', 'EE', 'EE.Pdr', 'value', 'EE.IdMercatoProvenienza=='])(
    'refuses "%s" when the offer loads',
    (text) => expect(() => parseFormula(text, symbols)).toThrow(),
  );

  it('neither hides nor requires a field by a broken formula, and logs it once', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    // The field holds 2 and 'L' is not a number, so the comparison throws instead of giving true.
    const broken = parseFormula("EE.IdMercatoProvenienza!='L'", symbols);
    const stored = parseFormula('EE.IdMercatoProvenienza==2', symbols);
    expect([1, 2].map(() => isFormulaTrue(broken, contract))).toEqual([false, false]);
    // Both runs use the same formula object, and only its first fault is reported.
    expect(warn).toHaveBeenCalledTimes(1);
    // A formula consists of arrays and literals, so it still works after a round trip through
    // JSON.
    expect(isFormulaTrue(JSON.parse(JSON.stringify(stored)), contract)).toBe(true);
  });
});
