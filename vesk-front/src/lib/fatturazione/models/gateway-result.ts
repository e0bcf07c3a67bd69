import { inject } from '@angular/core';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { Observable, filter, fromEvent, map } from 'rxjs';
import { ROOT_API_URL } from '@vesk-common-root/api';

/** What a payment gateway in a frame reports. It may have further fields. */
export interface GatewayResult {
  codTrans?: string;
  /** "1" comes from the return address for success, "0" from the one for failure. */
  esitoPagamento: string;
  /** The gateway sets "OK" or "KO". Null when the customer closed the frame. */
  esito: string | null;
}

export const CLOSED_BY_CUSTOMER: GatewayResult = { esitoPagamento: '0', esito: null };

const api = () => new URL(ROOT_API_URL, document.baseURI);

/** Complete results that a page of the server posts to this window. Messages from other origins are ignored. */
export function gatewayResults(): Observable<GatewayResult> {
  return fromEvent<MessageEvent>(window, 'message').pipe(
    filter(({ origin }) => origin === api().origin),
    map(({ data }) => data as GatewayResult | null),
    filter((data) => Boolean(data?.codTrans && data.esitoPagamento && data.esito)),
    map((data) => data as GatewayResult),
  );
}

/** Checks and trusts the address of a frame. A text must be the address of a page of the server. */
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
