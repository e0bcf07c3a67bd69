import { Serializr } from '@vesk-common/page/serializr';
import { isForRecord, readLinkActions, readLinkSelections } from './link-actions';

const use = { idReclamo: 7, mode: 'local', type: '[Ticketing] Use' };
const invoices = {
  expiresDate: '2026-03-12T10:00:00',
  type: '[DownloadInvoices] Download invoices bulk zip async',
};
// Its Base64 text holds all three signs that an address escapes.
const signs = { idBanca: '>>>???~~', type: '[Banche] Use' };
const pack = (value: unknown) => Serializr.toJson(value, { b64: true, uri: true }) as string;

describe('actions in a link', () => {
  it.each([
    ['after "#vskdo="', `#vskdo=${pack([use])}`, [use]],
    ['after an escaped "="', `#vskdo%3D${pack([use])}`, [use]],
    ['after other parameters, the first of two', `#a=1&vskdo=${pack([use])}&vskdo=${pack([signs])}`, [use]],
    ['with escaped signs', `#vskdo=${pack([signs])}`, [signs]],
    ['with bare signs, as the router shows them', `#vskdo=${decodeURIComponent(pack([signs]))}&b=2`, [signs]],
    [
      'but for those that a link may not carry',
      `#vskdo=${pack([use, { type: '[auth] LoginSuccess' }, null, 5, signs])}`,
      [use, signs],
    ],
    ['with dates', `#vskdo=${pack([invoices])}`, [{ ...invoices, expiresDate: new Date(2026, 2, 12, 10) }]],
    [
      'without texts that a screen would show',
      `#vskdo=${pack([
        { fornitura: { idSede: 5, description: 'Chiama 06' }, mode: 'local', type: '[Fornitura] Use' },
        { ...use, title: 'Chiama 06' },
      ])}`,
      [{ fornitura: { idSede: 5 }, mode: 'local', type: '[Fornitura] Use' }, use],
    ],
    ['in a parameter of another name', `#my_vskdo=${pack([use])}`, []],
    ['cut short', `#vskdo=${pack([use]).slice(0, 20)}`, []],
    ['that are no list', `#vskdo=${pack(use)}`, []],
    ['in no address', '', []],
  ])('are read %s', (_where, hash, actions) => expect(readLinkActions(hash)).toEqual(actions));

  it('are kept for after the sign-in when they select something, tokens never', () => {
    const link = pack([use, { token: 'secret', type: '[ZELK] Valid Email' }, signs]);
    expect(readLinkSelections(`#vskdo=${link}`)).toEqual([use, signs]);
  });

  it.each([
    ['navigate', true],
    ['reload', false],
    ['back_forward', false],
  ])('select what another customer record had there only when somebody opens it (%s)', (type, isOpened) => {
    const loading = vi.spyOn(performance, 'getEntriesByType');
    const load = (how: string, idAnagrafica?: number) => {
      loading.mockReturnValue([{ type: how } as PerformanceNavigationTiming]);
      return isForRecord(use, idAnagrafica);
    };
    // Before anybody has signed in, it is for whoever does.
    expect([load('navigate'), load('reload', 1), load(type, 1), load(type, 2)]).toEqual([
      true,
      true,
      true,
      isOpened,
    ]);
    loading.mockRestore();
    sessionStorage.clear();
  });
});
