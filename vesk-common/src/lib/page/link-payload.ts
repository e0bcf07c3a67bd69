import { Action } from '@ngrx/store';
import { Serializr } from './serializr';

const PACKED = { b64: true, uri: true };

/** The router writes "%2B", "%2F" and "%3D" as the bare signs when it shows an address. */
const PAYLOAD = /\bvskdo(?:=|%3D)((?:[A-Za-z0-9+/=]|%2B|%2F|%3D)+)(?!\w)/;
const PARAMETER = /\bvskdo(?:=|%3D)[^&]*/g;

/** The store actions in the `vskdo` parameter after "#", or none if they can't be read. */
export function readLinkPayload(hash: string): unknown[] {
  const list = Serializr.fromJson(PAYLOAD.exec(hash)?.[1], PACKED);
  return Array.isArray(list) ? list : [];
}

/** Adds actions to an address, after those that it already has. */
export function addLinkActions(address: string, ...actions: Action[]): string {
  const [page, hash = ''] = address.split('#');
  const parameter = `vskdo=${Serializr.toJson([...readLinkPayload(hash), ...actions], PACKED)}`;
  if (hash.search(PARAMETER) >= 0) {
    return `${page}#${hash.replace(PARAMETER, parameter)}`;
  }
  return `${page}#${hash && `${hash}&`}${parameter}`;
}
