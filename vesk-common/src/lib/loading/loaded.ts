import { ElementRef, Signal, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { withCallContext } from '@qor/http/call-context';
import { failsInPlace } from '../http/fails-in-place';
import { FROM_SERVER } from '../utils/apollo-helper';

/** Something that comes from the server. Where it isn't there, `zel-load-state` tells why. */
export interface Loaded {
  readonly isLoading: Signal<boolean>;
  readonly hasFailed: Signal<boolean>;
  /** Asks again. */
  reload(): void;
}

/**
 * How a component asks for what it shows. When the server can't be reached, the offline page opens in place of a
 * page that has nothing to show yet. What was there before, lies below another page or stands in a form fails where
 * it is.
 */
export function injectAsk(
  hasContent: () => boolean,
): <T>(answer: Observable<T>, isAgain: boolean) => Observable<T> {
  const place = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  const inPlace = () => hasContent() || place?.isConnected === false || Boolean(place?.closest('form'));
  return (answer, isAgain) => withCallContext(failsInPlace(inPlace).set(FROM_SERVER, isAgain), answer);
}
