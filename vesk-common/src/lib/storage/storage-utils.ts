import { SLICE_PREFIX, deviceStorage, tabStorage } from './browser-storage';

/** What outlives a sign-out: the page where the user signed in, payments under way, and what developers try out. */
const KEPT = ['vesk-playground', 'loginUrl', 'vesk-app-payment-'];

/** Before what a customer has declared and not sent. */
export const UNSENT_DECLARATIONS = 'catasto-';
/** Before what a customer has written into a request and not sent. */
export const UNSENT_REQUESTS = 'request-';
/** What also outlives a session that has only run out: texts that its customer has not sent. */
const KEPT_FOR_RETURN = [...KEPT, SLICE_PREFIX + UNSENT_DECLARATIONS, SLICE_PREFIX + UNSENT_REQUESTS];

export const RETURN_PAGE = 'vesk-return-page';
export const TAB_OWNER = 'vesk-tab-owner';
/** Before what was selected on a page. */
export const PAGE_RECORD = 'vesk-page-';
/** Before what an address selects there. */
export const SELECTED_BY_ADDRESS = 'vesk-selected-';
/** What a tab keeps of its customer. */
const OF_TAB = [TAB_OWNER, PAGE_RECORD, SELECTED_BY_ADDRESS, RETURN_PAGE, 'zelk-'];

interface SessionEnd {
  hasExpired?: boolean;
  preventClearLocalStorage?: boolean;
}

/** Whose session has only run out finds after the next sign-in what they were writing. */
export function forgetCustomer({ hasExpired, preventClearLocalStorage }: SessionEnd): void {
  if (!preventClearLocalStorage) {
    clearLocalStorage(hasExpired ? KEPT_FOR_RETURN : KEPT);
  }
  if (!hasExpired) {
    clearSessionStorage();
  }
}

/** Empties local storage but for the keys that begin with one of the exclusions. */
export function clearLocalStorage(exclusions: readonly string[] = KEPT): void {
  deviceStorage
    .keys()
    .filter((key) => !exclusions.some((prefix) => key.startsWith(prefix)))
    .forEach((key) => deviceStorage.removeItem(key));
}

export function clearSessionStorage(): void {
  tabStorage
    .keys()
    .filter((key) => OF_TAB.some((prefix) => key.startsWith(prefix)))
    .forEach((key) => tabStorage.removeItem(key));
}
