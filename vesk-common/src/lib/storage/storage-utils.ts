/** What outlives a sign-out: the page where the user signed in, payments under way, and what developers try out. */
const KEPT = ['vesk-playground', 'loginUrl', 'vesk-app-payment-'];

/** Empties local storage but for the keys that begin with one of the exclusions. */
export function clearLocalStorage(exclusions: readonly string[] = KEPT): void {
  Object.keys(localStorage)
    .filter((key) => !exclusions.some((prefix) => key.startsWith(prefix)))
    .forEach((key) => localStorage.removeItem(key));
}
