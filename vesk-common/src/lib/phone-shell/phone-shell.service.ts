import { Injectable } from '@angular/core';
import { App } from '@capacitor/app';
import { Browser } from '@capacitor/browser';
import { Capacitor, PluginListenerHandle } from '@capacitor/core';
import { Observable, delay, filter, fromEvent, map, merge, repeat, takeUntil } from 'rxjs';

/** Within this time the phone tells of both. */
const SENT_BACK = 500;
/** By then the app has started anew at the address that was opened, unless it belongs to nobody. */
const NEW_START = 5_000;

/** What the app asks of the phone around its web view: deep links, and a browser on top of the app. */
@Injectable({ providedIn: 'root' })
export class PhoneShell {
  /** False in an ordinary browser, where nothing opens on top of the app and no deep link arrives. */
  readonly available = Capacitor.isNativePlatform();

  /** Addresses with the app's own scheme that the phone opened while the app was running. */
  readonly urlOpened$ = fromListener<string>((next) => App.addListener('appUrlOpen', ({ url }) => next(url)));
  /** A page of the browser on top has loaded. */
  readonly pageLoaded$ = fromListener<void>((next) => Browser.addListener('browserPageLoaded', () => next()));
  /**
   * The customer closed the browser on top. A page there that sends them back to the app closes it as well,
   * and the phone may tell of that first: this one waits, and is silent for a while once the app was opened.
   */
  readonly browserClosed$ = merge(
    fromListener<void>((next) => Browser.addListener('browserFinished', () => next())),
    // An ordinary browser tells nothing: it only gives the app the focus back.
    fromEvent(window, 'focus').pipe(
      filter(() => this.otherWindow?.closed ?? false),
      map(() => undefined),
    ),
  ).pipe(delay(SENT_BACK), takeUntil(this.urlOpened$), repeat({ delay: NEW_START }));
  /** What stands for the browser on top where there is none. */
  private otherWindow?: Window | null;

  /** The address that started the app, when a deep link did. */
  async launchUrl(): Promise<string | undefined> {
    return this.available ? (await App.getLaunchUrl())?.url : undefined;
  }

  /** Ends once the browser is open. */
  async openBrowser(url: string): Promise<void> {
    if (this.available) {
      await Browser.open({ url });
    } else {
      this.otherWindow = window.open(url, '_blank');
      // Browsers refuse another window when the server has taken long since the customer's press.
      if (!this.otherWindow) {
        window.location.assign(url);
        await new Promise<never>(() => {});
      }
    }
  }

  async closeBrowser(): Promise<void> {
    if (this.available) {
      await Browser.close();
    }
  }
}

function fromListener<T>(listen: (next: (value: T) => void) => Promise<PluginListenerHandle>): Observable<T> {
  return new Observable((subscriber) => {
    const handle = listen((value) => subscriber.next(value));
    return () => void handle.then((listener) => listener.remove());
  });
}
