import { PageLocation } from '@vesk-common/page/page-location.service';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { pathOf } from './layout/completed-path';

/** Kept by the web view for as long as it lives: only its first page answers the link that started the app. */
const LAUNCHED = 'launched';

/**
 * Identity providers and the payment gateway hand the customer back by opening an address with the app's
 * own scheme. Each starts the app anew at that address.
 */
export async function followDeepLinks(appId: string, shell: PhoneShell, page: PageLocation): Promise<void> {
  // A phone that ended the app while the customer was away starts it without the link, and reports that only
  // to a listener: before it answers the question below, and before a guard forgets the sign-in under way.
  let opened: string | undefined;
  let follow = (url: string): void => void (opened = url);
  shell.urlOpened$.subscribe((url) => follow(url));
  const answer = await shell.launchUrl();
  const launchUrl = tabStorage.getItem(LAUNCHED) ? undefined : answer;
  tabStorage.setItem(LAUNCHED, 'true');

  const link = opened ?? launchUrl;
  const start = link && deepLinkTarget(link, appId, page);
  if (start) {
    page.pushState(start);
  }

  // The phone may report the launch only now.
  let unreported = opened ? undefined : launchUrl;
  follow = (url) => {
    const target = deepLinkTarget(url, appId, page);
    if (url === unreported) {
      unreported = undefined;
    } else if (target) {
      // What follows the path holds codes and tokens.
      console.info('App opened with URL:', pathOf(url));
      console.info('redirecting to:', pathOf(target));
      shell.closeBrowser().catch(() => undefined);
      // The page that was left has lost its selection: the way back passes it by.
      page.replace(target);
    }
  };
}

/** Any app or web page can open such an address, so it only ever names a page of this app. */
export function deepLinkTarget(
  url: string,
  appId: string,
  { host, origin }: Pick<PageLocation, 'host' | 'origin'>,
): string | undefined {
  const [, scheme, named, rest] = /^([^:]*):\/\/([^/?#\\]*)(.*)$/s.exec(url) ?? [];
  const own =
    scheme?.toLowerCase() === appId.toLowerCase() && ['localhost', host].includes(named.toLowerCase());
  return own ? origin + rest.replace(/^(?!\/)/, '/') : undefined;
}
