import { Injectable } from '@angular/core';
import { App } from '@capacitor/app';
import { Browser } from '@capacitor/browser';
import { Capacitor, PluginListenerHandle } from '@capacitor/core';
import { TextZoom } from '@capacitor/text-zoom';
import { Observable, delay, filter, fromEvent, map, merge, repeat, takeUntil } from 'rxjs';

/** A page that sends the customer back to the app causes two events, in any order, within this time in milliseconds. */
const EVENT_GAP = 500;
/** The app usually starts anew at an opened address, within this time in milliseconds. */
const START_TIME = 5_000;

/**
 * Functions of the phone around the web view: the size of letters, deep links, the back gesture, and a browser on top of
 * the app.
 */
@Injectable({ providedIn: 'root' })
export class PhoneShell {
  /** False in an ordinary browser, where nothing opens on top of the app and no deep link arrives. */
  readonly available = Capacitor.isNativePlatform();

  /** Addresses with the app's own scheme that the phone opened while the app was running. */
  readonly urlOpened$ = fromListener<string>((next) => App.addListener('appUrlOpen', ({ url }) => next(url)));
  /** Android's back gesture. The value tells whether the history has a page to go back to. */
  readonly backGesture$ = fromListener<boolean>((next) =>
    App.addListener('backButton', ({ canGoBack }) => next(canGoBack)),
  );
  /** A page of the browser on top has loaded. */
  readonly pageLoaded$ = fromListener<void>((next) => Browser.addListener('browserPageLoaded', () => next()));
  /**
   * Emits when the customer has closed the browser on top. A page there that sends the customer back to the app closes
   * the browser too. That doesn't count: an opened address silences this stream for a while.
   */
  readonly browserClosed$ = merge(
    fromListener<void>((next) => Browser.addListener('browserFinished', () => next())),
    // An ordinary browser has no such event, but the app's window gets the focus back.
    fromEvent(window, 'focus').pipe(
      filter(() => this.otherWindow?.closed ?? false),
      map(() => undefined),
    ),
  ).pipe(delay(EVENT_GAP), takeUntil(this.urlOpened$), repeat({ delay: START_TIME }));
  /** The window that `openBrowser` has opened in an ordinary browser. */
  private otherWindow?: Window | null;

  /**
   * Enlarges the letters as the phone's settings say, and all lengths in `rem` with them. By itself, Android's web view
   * enlarges only the letters, and boxes cut them off. The web view of iPhones enlarges nothing.
   */
  async enlargeLetters(): Promise<void> {
    const { value } = await TextZoom.getPreferred();
    // Not smaller than usual, because iPhones zoom into fields with letters below 16 px. At most twice the usual size,
    // because larger letters would be cut off.
    document.documentElement.style.fontSize = `${100 * Math.min(Math.max(value, 1), 2)}%`;
    await TextZoom.set({ value: 1 });
  }

  /** The deep link that started the app, if there was one. */
  async launchUrl(): Promise<string | undefined> {
    return this.available ? (await App.getLaunchUrl())?.url : undefined;
  }

  /** Puts the app into the background. */
  async minimize(): Promise<void> {
    await App.minimizeApp();
  }

  /** Resolves when the browser is open. */
  async openBrowser(url: string): Promise<void> {
    if (this.available) {
      await Browser.open({ url });
    } else {
      this.otherWindow = window.open(url, '_blank');
      // Browsers refuse a new window long after the customer's tap. The address replaces the app then.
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
