import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';

registerLocaleData(italian);

// The only part of the browser that selects miss here.
Element.prototype.scrollIntoView = () => {};

// A busy machine is slow, not broken.
vi.setConfig({ testTimeout: 30_000 });
const { waitFor, waitUntil } = vi;
vi.waitFor = (test, limit = 10_000) => waitFor(test, limit);
vi.waitUntil = (test, limit = 10_000) => waitUntil(test, limit);

// One page runs many files.
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

// What loads with its first use may still be on its way when the last test of a file ends.
afterAll(() => vi.dynamicImportSettled());
