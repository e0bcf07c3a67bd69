import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';
import { config } from 'rxjs';

// Not ordinary imports, because those would run code of the app before Angular's compiler is there.
const { isUnanswered } = await import('@vesk-common/http/http-utils');
const { storageWrites } = await import('@vesk-common/storage/browser-storage');

registerLocaleData(italian);

// Node has storages of its own from version 25 on, which hide those of jsdom.
const { localStorage, sessionStorage } = jsdom.window;
Object.assign(globalThis, { localStorage, sessionStorage });

// Selects and uploads call these methods, which jsdom lacks.
Element.prototype.scrollIntoView = () => {};
Blob.prototype.arrayBuffer = async () => new ArrayBuffer(0);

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

// `angular.json` loads this file as `providersFile`, which must export a list. `setupFiles` can't import the app's code on
// Windows before Angular 22.1. After that update, use `setupFiles` and remove this export.
export default [];
