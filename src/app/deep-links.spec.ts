/*
 * Checks which addresses count as links of the app, and what happens to a link at the start and
 * later. `start` runs `followDeepLinks` with a fake phone and page: a link known at the start must
 * reach `pushState`, a later one `replace`. The mark that a start leaves in the tab's storage
 * outlives it, so the storage is cleared before each test.
 */
import { Subject } from 'rxjs';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { deepLinkTarget, followDeepLinks } from './deep-links';

const APP = 'it.Zanfor.app';
const address = { host: 'localhost:8100', origin: 'https://localhost:8100' };

describe('deepLinkTarget', () => {
  // The part after the host is put behind the app's origin, with a slash in front if it has none:
  // "#state=a;7" becomes "/#state=a;7". In the last case "//evil.example/" follows the origin, and
  // so is a path and not a host.
  it.each([
    ['it.Zanfor.app://localhost/login?code=1&state=a;7', '/login?code=1&state=a;7'],
    ['it.zanfor.app://LOCALHOST:8100/18?idfattura=5&esitoPagamento=1', '/18?idfattura=5&esitoPagamento=1'],
    ['it.Zanfor.app://localhost', '/'],
    ['it.Zanfor.app://localhost#state=a;7', '/#state=a;7'],
    ['it.Zanfor.app://localhost/login?iss=https://provider.example', '/login?iss=https://provider.example'],
    ['it.Zanfor.app://localhost//evil.example/', '//evil.example/'],
  ])('%s opens the page %s', (url, path) => {
    expect(deepLinkTarget(url, APP, address)).toBe(address.origin + path);
  });

  it.each([
    'it.Zanfor.app://evil.example/login',
    'it.Zanfor.app://localhost@evil.example/',
    'it.Zanfor.app://localhost.evil.example/',
    'https://localhost/login',
    'javascript:alert(1)//://localhost/',
    '/login',
  ])('%s is ignored', (url) => {
    expect(deepLinkTarget(url, APP, address)).toBeUndefined();
  });
});

describe('followDeepLinks', () => {
  const opened = `${APP}://localhost/login?code=1`;
  const target = `${address.origin}/login?code=1`;

  /** The phone reports the link `reported` as an event before it answers `launchUrl`. */
  async function start(launchUrl?: string, reported?: string) {
    const urlOpened$ = new Subject<string>();
    const page = { ...address, pushState: vi.fn(), replace: vi.fn() };
    const shell = {
      urlOpened$,
      launchUrl: async () => {
        // A Subject does not repeat its values, so this link is lost unless `followDeepLinks`
        // subscribes before it asks for the launch URL.
        if (reported) {
          urlOpened$.next(reported);
        }
        return launchUrl;
      },
      // Fails in every test, because a browser that cannot be closed must not keep the link from
      // opening.
      closeBrowser: () => Promise.reject(),
    };
    await followDeepLinks(APP, shell as unknown as PhoneShell, page as unknown as PageLocation);
    return { page, open: (url: string) => urlOpened$.next(url) };
  }

  beforeEach(() => {
    sessionStorage.clear();
    vi.spyOn(console, 'info').mockImplementation(() => undefined);
  });

  it('loads the app anew at the address of a link, and logs no secret', async () => {
    const { page, open } = await start();
    open('other://localhost/');
    expect(page.replace).not.toHaveBeenCalled();
    open(opened);
    expect(page.replace).toHaveBeenCalledExactlyOnceWith(target);
    expect(vi.mocked(console.info).mock.calls.flat().join()).not.toContain('code');
  });

  it('opens the link that started the app once, before the app reads the address', async () => {
    const first = await start(opened);
    expect(first.page.pushState).toHaveBeenCalledExactlyOnceWith(target);
    // The first report of the launch URL is swallowed, because that page is open already. The same
    // address reported again is a new link.
    first.open(opened);
    expect(first.page.replace).not.toHaveBeenCalled();
    first.open(opened);
    expect(first.page.replace).toHaveBeenCalledOnce();

    // Runs with the storage of the first start, as after a reload of the page: the launch URL is
    // still there, but must not open again.
    const next = await start(opened);
    expect(next.page.pushState).not.toHaveBeenCalled();
  });

  // The reported link wins over a different launch URL. As it has been reported already, no later
  // report is swallowed, and the next one loads the page at once.
  it.each([undefined, opened, `${APP}://localhost/18`])(
    'opens a link that the phone reports at start, also when the launch URL is %s',
    async (launchUrl) => {
      const { page, open } = await start(launchUrl, opened);
      expect(page.pushState).toHaveBeenCalledExactlyOnceWith(target);
      open(opened);
      expect(page.replace).toHaveBeenCalledOnce();
    },
  );
});
