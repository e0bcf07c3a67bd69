import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';
import { pageStorage } from '@vesk-common/storage/browser-storage';

registerLocaleData(italian);

// Selects call this method, which jsdom lacks.
Element.prototype.scrollIntoView = () => {};

/** Files are uploaded with XMLHttpRequest, which reports progress. This one calls `fetch`, which specs replace. */
class FakeUpload implements Partial<XMLHttpRequest> {
  readonly upload = {} as XMLHttpRequestUpload;
  status = 0;
  responseText = '';
  onloadend!: () => void;
  private url = '';
  private readonly headers: Record<string, string> = {};
  private readonly request = new AbortController();

  open(_method: string, url: string): void {
    this.url = url;
  }

  setRequestHeader(name: string, value: string): void {
    this.headers[name] = value;
  }

  getAllResponseHeaders(): string {
    return '';
  }

  abort(): void {
    this.request.abort();
  }

  async send(body: FormData): Promise<void> {
    try {
      const { headers, request } = this;
      const answer = await fetch(this.url, { method: 'POST', body, headers, signal: request.signal });
      [this.status, this.responseText] = [answer.status, await answer.text()];
    } catch {
      // Without an answer the status is 0.
    }
    this.onloadend();
  }
}
Object.assign(globalThis, { XMLHttpRequest: FakeUpload });

// Long limits, because specs take long on a busy machine.
vi.setConfig({ testTimeout: 30_000 });
const { waitFor, waitUntil } = vi;
vi.waitFor = (test, limit = 10_000) => waitFor(test, limit);
vi.waitUntil = (test, limit = 10_000) => waitUntil(test, limit);

// Spec files share one page and its storage.
beforeEach(() => {
  pageStorage.isClosed = false;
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
