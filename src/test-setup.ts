import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';
import { pageStorage } from '@vesk-common/storage/browser-storage';

registerLocaleData(italian);

// The only part of the browser that selects miss here.
Element.prototype.scrollIntoView = () => {};

/** Files go up by it, which tells how far they are. Specs answer in the shorter way, as `fetch`. */
class PlayedUpload implements Partial<XMLHttpRequest> {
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
Object.assign(globalThis, { XMLHttpRequest: PlayedUpload });

// A busy machine is slow, not broken.
vi.setConfig({ testTimeout: 30_000 });
const { waitFor, waitUntil } = vi;
vi.waitFor = (test, limit = 10_000) => waitFor(test, limit);
vi.waitUntil = (test, limit = 10_000) => waitUntil(test, limit);

// One page runs many files.
beforeEach(() => {
  pageStorage.isClosed = false;
  localStorage.clear();
  sessionStorage.clear();
});

// What loads with its first use may still be on its way when the last test of a file ends.
afterAll(() => vi.dynamicImportSettled());

// What a file leaves behind would stumble in the next one, whichever that is: it shall stumble here.
afterAll(() => {
  window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
});
