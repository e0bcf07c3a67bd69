import { SLICE_PREFIX, deviceStorage, tabStorage } from './browser-storage';

/** The address of the page on which the customer last signed in with a password. */
export const LOGIN_URL = 'loginUrl';
/** The payment that began last, both in this tab and on this device. */
export const BEGUN_PAYMENT = SLICE_PREFIX + 'payment-begun';
/**
 * Keys, or their prefixes, that stay after a sign-out. The begun payment stays because the session may end while the
 * customer pays. "vesk-playground" is for settings that developers store by hand.
 */
const KEPT = ['vesk-playground', LOGIN_URL, BEGUN_PAYMENT];

/** Prefix, after `SLICE_PREFIX`, of cadastral declarations that the customer has not sent. */
export const UNSENT_DECLARATIONS = 'catasto-';
/** Prefix, after `SLICE_PREFIX`, of requests that the customer has not sent. */
export const UNSENT_REQUESTS = 'request-';
/** Keys that stay when a session has expired: also the texts that the customer has not sent. */
const KEPT_FOR_RETURN = [...KEPT, SLICE_PREFIX + UNSENT_DECLARATIONS, SLICE_PREFIX + UNSENT_REQUESTS];

/** The page to which the next sign-in leads. */
export const RETURN_PAGE = 'vesk-return-page';
/** The id of the user whose data the tab keeps. */
export const TAB_OWNER = 'vesk-tab-owner';
/** Prefix of what was selected on a page. */
export const PAGE_RECORD = 'vesk-page-';
/** Prefix of the customer record for which an address has selected something. */
export const SELECTED_BY_ADDRESS = 'vesk-selected-';
/** The ids of the invoices that the customer has paid in this tab. */
export const PAID_INVOICES = 'vesk-paid-invoices';
/** Keys of a customer's data in the storage of a tab. Those of enrollments begin with "zelk-". */
const OF_TAB = [TAB_OWNER, PAGE_RECORD, SELECTED_BY_ADDRESS, RETURN_PAGE, PAID_INVOICES, 'zelk-'];

interface SessionEnd {
  hasExpired?: boolean;
  preventClearLocalStorage?: boolean;
}

/** After a session that has run out, unsent texts and the page to return to stay for the next sign-in. */
export function forgetCustomer({ hasExpired, preventClearLocalStorage }: SessionEnd): void {
  if (!preventClearLocalStorage) {
    clearLocalStorage(hasExpired ? KEPT_FOR_RETURN : KEPT);
  }
  if (!hasExpired) {
    clearSessionStorage();
  }
}

/** Empties local storage, except for keys that begin with one of the exclusions. */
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
