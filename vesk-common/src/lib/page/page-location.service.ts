import { Injectable } from '@angular/core';

/** The address and history of the page. Specs replace this service, because loading an address would end them. */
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

  /** The origin of the page that shows this one in a frame, or empty. */
  get embedder(): string {
    if (window.parent === window) {
      return '';
    }
    // Browsers without `ancestorOrigins` have only the referrer.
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

  /** Changes the address of the current history entry, and keeps its state. */
  replaceState(url: string): void {
    window.history.replaceState(window.history.state, document.title, url);
  }

  reload(): void {
    window.location.reload();
  }

  /** Reloads a page that may show another customer's data, and hides it until then. */
  renew(): void {
    const { style } = document.documentElement;
    // A second reload on top of the first can bring the browser's page down.
    if (style.visibility !== 'hidden') {
      style.visibility = 'hidden';
      this.reload();
    }
  }

  /** Reloads the page if only the part after "#" is new, because the browser then loads nothing. */
  private leavePage(url: string): void {
    if (url.includes('#') && new URL(url, document.baseURI).href === this.href) {
      this.reload();
    }
  }
}
