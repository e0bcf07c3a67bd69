import { inject } from '@angular/core';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { Observable, filter, fromEvent, map } from 'rxjs';
import { ROOT_API_URL } from '@vesk-common-root/api';

/** How something ended at a payment gateway that was shown in a frame. Further fields travel with it. */
export interface GatewayResult {
  codTrans?: string;
  /** "1" at the address for success, "0" at the one for failure. */
  esitoPagamento: string;
  /** Of the gateway: "OK" or "KO". Null when the customer closed the frame. */
  esito: string | null;
}

export const CLOSED_BY_CUSTOMER: GatewayResult = { esitoPagamento: '0', esito: null };

const api = () => new URL(ROOT_API_URL, document.baseURI);

/** Whole outcomes that the server's own page posts to this window. Anybody else's are not heard. */
export function gatewayResults(): Observable<GatewayResult> {
  return fromEvent<MessageEvent>(window, 'message').pipe(
    filter(({ origin }) => origin === api().origin),
    map(({ data }) => data as GatewayResult | null),
    filter((data) => Boolean(data?.codTrans && data.esitoPagamento && data.esito)),
    map((data) => data as GatewayResult),
  );
}

/** The address of a frame. One that was written as a text must be a page of the server. */
export function injectFrameAddress(): (address: SafeResourceUrl | string) => SafeResourceUrl {
  const sanitizer = inject(DomSanitizer);
  return (address) => {
    if (typeof address !== 'string') {
      return address;
    }
    const { href } = new URL(address, api());
    if (!href.startsWith(api().href)) {
      throw new Error('Only pages of the server are shown in a frame.');
    }
    return sanitizer.bypassSecurityTrustResourceUrl(href);
  };
}
