import { InjectionToken, Provider } from '@angular/core';

/**
 * What the app opens in place of a page that can show nothing without the server. Web pages that embed widgets have
 * nothing like it: there each failure is told where it happens.
 */
export const OFFLINE_PAGE = new InjectionToken<{ open(): unknown } | null>('OFFLINE_PAGE');

/** For components that are only a part of what their page shows: no failure in them leads away from it. */
export const PART_OF_PAGE: Provider = { provide: OFFLINE_PAGE, useValue: null };
