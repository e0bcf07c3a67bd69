/*
 * Pins down the exact text, spaces included, that goes into a query. Paths are first collected
 * from the maps of columns, actions and fields and then nested into a selection set, while ids and
 * arguments are checked or quoted one by one.
 */
import {
  graphqlutils_prepareArg,
  graphqlutils_prepareArgArray,
  prepareGraphQLQuery,
  prepareParamsFromDetail,
  prepareParamsFromTable,
  wholeNumber,
} from './graph-ql-utils';

describe('query texts', () => {
  // A field may come before or after the ones below it: 'a', 'a.b' and 'a.b', 'a' fill the same
  // node, so both give a { b }.
  it.each([
    [['idfattura', 'sede.indirizzo', 'sede.cap', 'idfattura'], ' idfattura sede { indirizzo cap }'],
    [['a', 'a.b'], ' a { b }'],
    [['a.b', 'a'], ' a { b }'],
    [['a.b.c', 'a.d'], ' a { b { c } d }'],
    [[], ''],
  ])('ask for %o', (paths, text) => {
    expect(prepareGraphQLQuery(paths)).toBe(text);
  });

  it('ask for what a table or a detail shows, each path once', () => {
    const sources = {
      number: { prop: 'numero', state: { code: 'codice' } },
      site: { prop: 'sede.cap' },
      plain: {},
      pdf: { prop: 'numero' },
    };
    // The source plain has no path and unknown has no source, so neither adds anything.
    const columns = ['site', 'plain', 'unknown', 'number'].map((fieldRef) => ({ fieldRef }));
    const actions = [{ actionRef: 'pdf' }, { actionRef: 'pay' }];
    expect(
      prepareParamsFromTable({ columns, actions }, sources, { ...sources, pay: { prop: 'id' } }),
    ).toEqual(['sede.cap', 'numero', 'codice', 'id']);
    expect(prepareParamsFromTable({ columns, actions }, sources)).toEqual(['sede.cap', 'numero', 'codice']);
    expect(prepareParamsFromDetail({ fields: columns }, sources)).toEqual(['sede.cap', 'numero', 'codice']);
    expect(prepareParamsFromDetail({})).toEqual([]);
  });

  it.each([
    [7, 7],
    [-1, -1],
    ['1001', 1001],
  ])('take the id %o', (id, number) => expect(wholeNumber(id)).toBe(number));

  // The long row of nines passes the digit pattern, but as a number it is beyond the safe
  // integers.
  it.each(['', ' 7', '7) { id } other(id: 8', '7.5', '1e3', '0x1', '99999999999999999999', 1.5, NaN])(
    'refuse %o in place of an id',
    (id) => expect(() => wholeNumber(id)).toThrow(),
  );

  it('carry arguments that cannot end their own text', () => {
    expect(graphqlutils_prepareArg('name', 'a "b" \\ \n')).toBe(String.raw`name: "a \"b\" \\ \n"`);
    expect(graphqlutils_prepareArg('id', 5)).toBe('id: "5"');
    // In a zone behind UTC this moment is already 6 March in UTC, so the text has to come from the
    // local day.
    expect(graphqlutils_prepareArg('from', new Date(2026, 2, 5, 23))).toBe('from: "2026-03-05"');
    expect(graphqlutils_prepareArgArray('ids', ['1', 'b"'])).toBe(String.raw`ids: ["1","b\""]`);
    expect(graphqlutils_prepareArgArray('ids', [1, 2])).toBe('ids: [1,2]');
    expect(graphqlutils_prepareArgArray('ids', [])).toBeUndefined();
  });
});
