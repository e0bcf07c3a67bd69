const ISO_DATE = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;

/** Before the names of the slices that outlive a reload, as keys of local storage. */
export const SLICE_PREFIX = 'vesk-app-';

export function readStoredText(name: string): string | null {
  try {
    return localStorage.getItem(SLICE_PREFIX + name);
  } catch {
    // Switched off.
    return null;
  }
}

/** What is stored under names that begin like this. */
export function storedNames(start: string): string[] {
  try {
    return Object.keys(localStorage)
      .filter((key) => key.startsWith(SLICE_PREFIX + start))
      .map((key) => key.slice(SLICE_PREFIX.length));
  } catch {
    return [];
  }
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
