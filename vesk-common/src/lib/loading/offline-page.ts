import { InjectionToken, Provider } from '@angular/core';

/**
 * The app opens it in place of a page that can show nothing without the server. Web pages with widgets have none,
 * because there each widget shows its own failure.
 */
export const OFFLINE_PAGE = new InjectionToken<{ open(): unknown } | null>('OFFLINE_PAGE');

/** For components that are only a part of their page: their failures never open the offline page. */
export const PART_OF_PAGE: Provider = { provide: OFFLINE_PAGE, useValue: null };
