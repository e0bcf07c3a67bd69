import { DOCUMENT, Injectable, inject } from '@angular/core';
import { CookieAttributes, CookieOptions } from './base-cookie-options';

const SIZE_LIMIT = 4096;

@Injectable({ providedIn: 'root' })
export class CookieService {
  private readonly document = inject(DOCUMENT);
  private readonly defaults = new CookieOptions({ path: '/' });

  /** Empty in a sandboxed frame, where the browser refuses cookies with an error. */
  get cookieString(): string {
    try {
      return this.document.cookie || '';
    } catch {
      return '';
    }
  }

  /** Adds, replaces or deletes the one cookie that the text describes. Does nothing in a sandboxed frame. */
  set cookieString(cookie: string) {
    try {
      this.document.cookie = cookie;
    } catch {
      // No screen depends on a cookie.
    }
  }

  get(key: string): string | undefined {
    return this.read().get(key);
  }

  /** The value that `putObject` wrote. */
  getObject(key: string): unknown {
    const value = this.get(key);
    return value ? JSON.parse(value) : value;
  }

  getAll(): Record<string, string> {
    return Object.fromEntries(this.read());
  }

  put(key: string, value: unknown, options?: CookieAttributes): void {
    const cookie = toCookieText(key, value, this.defaults.merge(options));
    const size = cookie.length + 1;
    if (size > SIZE_LIMIT) {
      // eslint-disable-next-line no-console -- a note, below the levels that the other channels stand for
      console.log(
        `Cookie '${key}' possibly not set or overflowed because it was too\n      large (${size} > ${SIZE_LIMIT} bytes)!`,
      );
    }
    this.cookieString = cookie;
  }

  putObject(key: string, value: unknown, options?: CookieAttributes): void {
    this.put(key, JSON.stringify(value), options);
  }

  remove(key: string, options?: CookieAttributes): void {
    this.put(key, undefined, options);
  }

  removeAll(): void {
    [...this.read().keys()].forEach((key) => this.remove(key));
  }

  isBlank(value: unknown): value is null | undefined {
    return value === null || value === undefined;
  }

  isPresent<T>(value: T): value is NonNullable<T> {
    return !this.isBlank(value);
  }

  isString(value: unknown): value is string {
    return typeof value === 'string';
  }

  private read(): Map<string, string> {
    const named = this.cookieString
      .split('; ')
      .map((piece) => ({ piece, end: piece.indexOf('=') }))
      .filter(({ end }) => end > 0)
      .map(({ piece, end }) => [decode(piece.slice(0, end)), decode(piece.slice(end + 1))] as const);
    // The document lists the cookie of the most specific path first: that one must win.
    return new Map(named.reverse());
  }
}

function toCookieText(key: string, value: unknown, options: CookieOptions): string {
  const missing = value === null || value === undefined;
  const expires = missing ? new Date(0) : options.expires;
  return [
    `${encodeURIComponent(key)}=${missing ? '' : encodeURIComponent(String(value))}`,
    options.path && `path=${options.path}`,
    options.domain && `domain=${options.domain}`,
    expires && `expires=${new Date(expires).toUTCString()}`,
    options.secure && 'secure',
  ]
    .filter(Boolean)
    .join(';');
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
