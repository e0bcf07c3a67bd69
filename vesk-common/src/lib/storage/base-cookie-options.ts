/**
 * Holds the attributes of a cookie and combines defaults with those of a single write.
 * `CookieOptions` turns what is missing into null, or into false for `secure`, and `merge` leaves
 * both of its sources unchanged.
 */
export interface CookieAttributes {
  path?: string | null;
  domain?: string | null;
  expires?: Date | string | null;
  secure?: boolean | null;
}

/** The attributes of one cookie write. */
export class CookieOptions implements CookieAttributes {
  readonly path: string | null;
  readonly domain: string | null;
  readonly expires: Date | string | null;
  readonly secure: boolean;

  constructor({ path, domain, expires, secure }: CookieAttributes = {}) {
    this.path = path ?? null;
    this.domain = domain ?? null;
    this.expires = expires ?? null;
    this.secure = secure ?? false;
  }

  /** These attributes, replaced by those that the others set. */
  merge(others?: CookieAttributes | null): CookieOptions {
    // Only null and undefined keep the present value. An empty `path` replaces '/', and `secure:
    // false` replaces true.
    return new CookieOptions({
      path: others?.path ?? this.path,
      domain: others?.domain ?? this.domain,
      expires: others?.expires ?? this.expires,
      secure: others?.secure ?? this.secure,
    });
  }

  isPresent(value: unknown): boolean {
    return value !== null && value !== undefined;
  }
}
