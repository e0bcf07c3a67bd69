const ISO_DATE = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;

/** Before the names of the slices that outlive a reload, as keys of local storage. */
export const SLICE_PREFIX = 'vesk-app-';

/** None in a sandbox, or where the browser keeps nothing for a page inside another one. */
export function browserStorage(): Storage | undefined {
  try {
    return localStorage;
  } catch {
    return undefined;
  }
}

export function readStoredText(name: string): string | null {
  return browserStorage()?.getItem(SLICE_PREFIX + name) ?? null;
}

/** What is stored under names that begin like this. */
export function storedNames(start: string): string[] {
  return Object.keys(browserStorage() ?? {})
    .filter((key) => key.startsWith(SLICE_PREFIX + start))
    .map((key) => key.slice(SLICE_PREFIX.length));
}

/** A slice as the tab that changed it last has stored it; nothing where it can't be read. */
export function readStoredSlice<S>(name: string): S | undefined {
  try {
    return JSON.parse(readStoredText(name) ?? '', (_key, value) =>
      ISO_DATE.test(value) ? new Date(value) : value,
    );
  } catch {
    return undefined;
  }
}
