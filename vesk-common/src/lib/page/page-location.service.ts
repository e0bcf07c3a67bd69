import { Injectable } from '@angular/core';

/** The page's own address and history. Loading an address starts the app anew; tests put a stand-in here. */
@Injectable({ providedIn: 'root' })
export class PageLocation {
  get href(): string {
    return window.location.href;
  }

  get origin(): string {
    return window.location.origin;
  }

  get host(): string {
    return window.location.host;
  }

  get hash(): string {
    return window.location.hash;
  }

  get search(): string {
    return window.location.search;
  }

  /** The site in whose frame the page stands, or empty. */
  get embedder(): string {
    if (window.parent === window) {
      return '';
    }
    // Some browsers tell only which address has led here.
    return window.location.ancestorOrigins?.[0] ?? document.referrer.split('/', 3).join('/');
  }

  assign(url: string): void {
    window.location.assign(url);
    this.leavePage(url);
  }

  replace(url: string): void {
    window.location.replace(url);
    this.leavePage(url);
  }

  /** Shows another address of the app without loading anything. */
  pushState(url: string): void {
    window.history.pushState(null, document.title, url);
  }

  /** The same, with no way back to the address before. */
  replaceState(url: string): void {
    window.history.replaceState(null, document.title, url);
  }

  reload(): void {
    window.location.reload();
  }

  /** For a page that may be somebody else's by now: until the new one is there, nobody sees the old one. */
  renew(): void {
    const { style } = document.documentElement;
    // A second reload on top of the first can bring the browser's page down.
    if (style.visibility !== 'hidden') {
      style.visibility = 'hidden';
      this.reload();
    }
  }

  /** Where only the part after "#" is new, the browser alone stays on the page. */
  private leavePage(url: string): void {
    if (url.includes('#') && new URL(url, document.baseURI).href === this.href) {
      this.reload();
    }
  }
}
