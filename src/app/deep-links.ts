import { PageLocation } from '@vesk-common/page/page-location.service';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { pathOf } from './layout/completed-path';

/** Key in the tab's storage. Set once the link that started the app is open, so that later page loads ignore it. */
const LAUNCHED = 'launched';

/**
 * Opens deep links: addresses with the app's own scheme, with which identity providers and the payment gateway send
 * the customer back. Each loads the app anew at the page that it names.
 */
export async function followDeepLinks(appId: string, shell: PhoneShell, page: PageLocation): Promise<void> {
  // If the phone has ended the app while the customer was away, `launchUrl` lacks the link. The phone reports it to
  // this listener instead, before it answers `launchUrl`.
  let reportedUrl: string | undefined;
  let follow = (url: string): void => void (reportedUrl = url);
  shell.urlOpened$.subscribe((url) => follow(url));
  const startUrl = await shell.launchUrl();
  const launchUrl = tabStorage.getItem(LAUNCHED) ? undefined : startUrl;
  tabStorage.setItem(LAUNCHED, 'true');

  // The address changes before the app starts, because its guards would delete the data of a sign-in under way.
  const link = reportedUrl ?? launchUrl;
  const start = link && deepLinkTarget(link, appId, page);
  if (start) {
    page.pushState(start);
  }

  // The phone may still report the launch URL, which is open already.
  let ignoredUrl = reportedUrl ? undefined : launchUrl;
  follow = (url) => {
    const target = deepLinkTarget(url, appId, page);
    if (url === ignoredUrl) {
      ignoredUrl = undefined;
    } else if (target) {
      // Only paths are logged, because the rest of the address holds codes and tokens.
      console.info('App opened with URL:', pathOf(url));
      console.info('redirecting to:', pathOf(target));
      shell.closeBrowser().catch(() => undefined);
      // Replaces the current page in the history, because that page loses its selection.
      page.replace(target);
    }
  };
}

/** Gives only addresses of this app, because any other app or web page can open a deep link. */
export function deepLinkTarget(
  url: string,
  appId: string,
  { host, origin }: Pick<PageLocation, 'host' | 'origin'>,
): string | undefined {
  const [, scheme, linkHost, rest] = /^([^:]*):\/\/([^/?#\\]*)(.*)$/s.exec(url) ?? [];
  const isOfApp =
    scheme?.toLowerCase() === appId.toLowerCase() && ['localhost', host].includes(linkHost.toLowerCase());
  return isOfApp ? origin + rest.replace(/^(?!\/)/, '/') : undefined;
}
