import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';
import { config } from 'rxjs';
import { isUnanswered } from '@vesk-common/http/http-utils';
import { storageWrites } from '@vesk-common/storage/browser-storage';

registerLocaleData(italian);

// Node has storages of its own from version 25 on, which hide those of jsdom.
const { localStorage, sessionStorage } = jsdom.window;
Object.assign(globalThis, { localStorage, sessionStorage });

// Selects call this method, which jsdom lacks.
Element.prototype.scrollIntoView = () => {};

// Long limits, because specs take long on a busy machine.
vi.setConfig({ testTimeout: 120_000, hookTimeout: 120_000 });
const { waitFor, waitUntil } = vi;
vi.waitFor = (test, limit = 30_000) => waitFor(test, limit);
vi.waitUntil = (test, limit = 30_000) => waitUntil(test, limit);

// A call that a spec leaves unanswered fails after a minute, when another spec may run.
config.onUnhandledError = (failure) => {
  if (!isUnanswered(failure)) {
    throw failure;
  }
};

// Spec files share one page and its storage.
beforeEach(() => {
  storageWrites.areStopped = false;
  localStorage.clear();
  sessionStorage.clear();
});

// Lazy imports may still be running when the last test of a file ends.
afterAll(() => vi.dynamicImportSettled());

// Components that a spec file has not destroyed load again on this event. If that fails, it fails in this file and not
// in the next one.
afterAll(() => {
  window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
});
