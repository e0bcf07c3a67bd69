/*
 * Drives `PhoneShell` with events of the Capacitor plugins and with window focus under fake
 * timers, and counts how often `browserClosed$` emits. `closedByCustomer` subscribes, sends its
 * events one by one and then lets the delay of the stream pass.
 */
import { App } from '@capacitor/app';
import { Browser } from '@capacitor/browser';
import { PhoneShell } from './phone-shell.service';

describe('the browser on top of the app', () => {
  /** Sends an event of the phone to the app. */
  const tell = async (plugin: object, event: string) => {
    // `notifyListeners` is protected in Capacitor's web plugins, so the cast opens it to the test.
    (plugin as { notifyListeners(event: string, data: object): void }).notifyListeners(event, { url: '' });
    await vi.advanceTimersByTimeAsync(1);
  };
  const closedByCustomer = async (...events: [object, string][]) => {
    let closed = 0;
    const listening = new PhoneShell().browserClosed$.subscribe(() => closed++);
    // Listeners are registered asynchronously; an event sent before this tick could be missed.
    await vi.advanceTimersByTimeAsync(1);
    for (const event of events) {
      await tell(...event);
    }
    // Longer than the 500 ms by which the stream holds back a close, but shorter than the 5
    // seconds after which it listens again.
    await vi.advanceTimersByTimeAsync(1000);
    listening.unsubscribe();
    return closed;
  };

  beforeEach(async () => {
    // The plugins load with their first listener.
    const loaded = [App.addListener('resume', vi.fn()), Browser.addListener('browserPageLoaded', vi.fn())];
    await Promise.all(loaded);
    vi.useFakeTimers();
  });
  afterEach(() => vi.useRealTimers());

  it('counts as closed by the customer, unless a page there sent them back to the app', async () => {
    const [sentBack, closed]: [object, string][] = [
      [App, 'appUrlOpen'],
      [Browser, 'browserFinished'],
    ];
    expect(await closedByCustomer(closed)).toBe(1);
    expect(await closedByCustomer(sentBack, closed)).toBe(0);
    // The close is still held back when the opened address arrives 1 ms later, and `takeUntil`
    // drops it.
    expect(await closedByCustomer(closed, sentBack)).toBe(0);
  });

  it('is a new window in an ordinary browser', async () => {
    const opened = { closed: false };
    vi.spyOn(window, 'open').mockReturnValue(opened as Window);
    const shell = new PhoneShell();
    const closed = vi.fn();
    const listening = shell.browserClosed$.subscribe(closed);
    await shell.openBrowser('https://pay/');
    for (const isClosed of [false, true]) {
      // Focus alone proves nothing: while the other window is open, the stream filters the event
      // out.
      opened.closed = isClosed;
      window.dispatchEvent(new Event('focus'));
      await vi.advanceTimersByTimeAsync(1000);
      expect(closed).toHaveBeenCalledTimes(isClosed ? 1 : 0);
    }
    listening.unsubscribe();
  });
});
