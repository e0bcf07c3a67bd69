/*
 * Checks which actions are read from the hash of an address, which of them may wait until after
 * the sign-in, and for which customer record they apply. The links are built with the same
 * serializer that the application has, so the cases cover escaping and filtering without
 * hand-written Base64.
 */
import { Serializr } from '@vesk-common/page/serializr';
import { isForRecord, readLinkActions, readLinkSelections } from './link-actions';

const use = { idReclamo: 7, mode: 'local', type: '[Ticketing] Use' };
/**
 * The date has no time zone, so it is read as local time. The expected value is built the same
 * way, with 2 for March because months count from 0.
 */
const invoices = {
  expiresDate: '2026-03-12T10:00:00',
  type: '[DownloadInvoices] Download invoices bulk zip async',
};
// Its Base64 text contains "+", "/" and "=", which addresses escape.
const escaped = { idBanca: '>>>???~~', type: '[Banche] Use' };
/**
 * Gives Base64 that is also escaped for addresses; the router case undoes that escaping to get the
 * raw characters.
 */
const encode = (value: unknown) => Serializr.toJson(value, { b64: true, uri: true }) as string;

describe('actions in a link', () => {
  // Each case has a name, a hash and the expected actions. Unreadable or foreign input must give
  // an empty list rather than throw, and a forbidden entry is dropped without losing its
  // neighbours.
  it.each([
    ['after "#vskdo="', `#vskdo=${encode([use])}`, [use]],
    ['after an escaped "="', `#vskdo%3D${encode([use])}`, [use]],
    [
      'after other parameters, the first of two',
      `#a=1&vskdo=${encode([use])}&vskdo=${encode([escaped])}`,
      [use],
    ],
    ['with escaped characters', `#vskdo=${encode([escaped])}`, [escaped]],
    [
      'with unescaped characters, as the router writes them',
      `#vskdo=${decodeURIComponent(encode([escaped]))}&b=2`,
      [escaped],
    ],
    [
      'except those that links may not contain',
      `#vskdo=${encode([use, { type: '[auth] LoginSuccess' }, null, 5, escaped])}`,
      [use, escaped],
    ],
    ['with dates', `#vskdo=${encode([invoices])}`, [{ ...invoices, expiresDate: new Date(2026, 2, 12, 10) }]],
    [
      'without texts for the screen',
      `#vskdo=${encode([
        { fornitura: { idSede: 5, description: 'Chiama 06' }, mode: 'local', type: '[Fornitura] Use' },
        { ...use, title: 'Chiama 06' },
      ])}`,
      [{ fornitura: { idSede: 5 }, mode: 'local', type: '[Fornitura] Use' }, use],
    ],
    ['but not from another parameter', `#my_vskdo=${encode([use])}`, []],
    ['but not from an incomplete text', `#vskdo=${encode([use]).slice(0, 20)}`, []],
    ['but not from an object', `#vskdo=${encode(use)}`, []],
    ['but not from an empty address', '', []],
  ])('are read %s', (_where, hash, actions) => expect(readLinkActions(hash)).toEqual(actions));

  it('are kept until after the sign-in only if they select something, and never with a token', () => {
    // The action with the token stands between two selections, so the case also shows that those
    // around it survive in their order.
    const link = encode([use, { token: 'secret', type: '[ZELK] Valid Email' }, escaped]);
    expect(readLinkSelections(`#vskdo=${link}`)).toEqual([use, escaped]);
  });

  // The type is what the browser reports for how the page was loaded; only the last of the four
  // checks below depends on it.
  it.each([
    ['navigate', true],
    ['reload', false],
    ['back_forward', false],
  ])(
    'select something for another customer record only when the address is opened anew (%s)',
    (type, isOpened) => {
      const loading = vi.spyOn(performance, 'getEntriesByType');
      // Simulates one page load and asks whether the action applies to the given record. Without
      // an id, nobody has signed in yet.
      const load = (how: string, idAnagrafica?: number) => {
        loading.mockReturnValue([{ type: how } as PerformanceNavigationTiming]);
        return isForRecord(use, idAnagrafica);
      };
      // An address that is opened before the sign-in applies to the first customer record.
      expect([load('navigate'), load('reload', 1), load(type, 1), load(type, 2)]).toEqual([
        true,
        true,
        true,
        isOpened,
      ]);
      // The calls above build on each other through state that outlasts a page load, so the
      // storage is emptied before the next case.
      loading.mockRestore();
      sessionStorage.clear();
    },
  );
});
