/*
 * Checks the exact text that `CookieService` writes and what it makes of the text it reads. A
 * plain object stands in for the document: it holds just the last text assigned, so a test can
 * compare a write or set up a read directly.
 */
import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CookieAttributes } from './base-cookie-options';
import { CookieService } from './cookie.service';

describe('cookies', () => {
  let page: { cookie: string };
  let cookies: CookieService;

  beforeEach(() => {
    page = { cookie: '' };
    TestBed.configureTestingModule({
      providers: [CookieService, { provide: DOCUMENT, useFactory: () => page }],
    });
    cookies = TestBed.inject(CookieService);
  });

  // An empty value is written without an expiry, unlike a missing one. An empty path replaces the
  // default and is then left out of the text.
  it.each<[string, unknown, CookieAttributes | undefined, string]>([
    ['a b', 'c;d', undefined, 'a%20b=c%3Bd;path=/'],
    ['x', '', undefined, 'x=;path=/'],
    ['x', 5, { path: '', domain: 'zanfor.example' }, 'x=5;domain=zanfor.example'],
    [
      'x',
      1,
      { expires: new Date(Date.UTC(2027, 5, 22)), secure: true },
      'x=1;path=/;expires=Tue, 22 Jun 2027 00:00:00 GMT;secure',
    ],
  ])('writes %s = %o with %o', (key, value, options, text) => {
    cookies.put(key, value, options);
    expect(page.cookie).toBe(text);
  });

  it('removes a cookie by ending it long ago', () => {
    // The date given here has no effect, because a missing value sets the expiry to the epoch
    // whatever the options say.
    cookies.remove('x', { expires: new Date(2030, 0, 1) });
    expect(page.cookie).toBe('x=;path=/;expires=Thu, 01 Jan 1970 00:00:00 GMT');
  });

  it('has no cookies in a sandboxed frame', () => {
    const refuse = () => {
      throw new DOMException('The document is sandboxed', 'SecurityError');
    };
    Object.defineProperty(page, 'cookie', { get: refuse, set: refuse });
    cookies.put('x', 1);
    expect(cookies.get('x')).toBeUndefined();
  });

  it('reads them, the one of the most specific path first', () => {
    // Pieces without a name or without '=' are skipped, and a malformed escape stays as it is.
    // Only the first '=' divides, so `eq` holds 'a=b'.
    page.cookie = 'n=1; n=2; =lost; alone; a%20b=c%3Bd; bad=%E0%A4; eq=a=b; empty=; o=%7B%22id%22%3A3%7D';
    expect(cookies.getAll()).toEqual({
      n: '1',
      'a b': 'c;d',
      bad: '%E0%A4',
      eq: 'a=b',
      empty: '',
      o: '{"id":3}',
    });
    expect(cookies.getObject('o')).toEqual({ id: 3 });
    // An empty text is returned as it is, since `JSON.parse` would throw on it.
    expect(cookies.getObject('empty')).toBe('');
    // The lookup uses a Map, so names that plain objects inherit are not found.
    expect(cookies.get('constructor')).toBeUndefined();
    expect(() => cookies.getObject('eq')).toThrow(SyntaxError);
  });

  it('notes a cookie that may be too large, and writes it', () => {
    const note = vi.spyOn(console, 'log').mockImplementation(() => undefined);
    // The frame has 11 characters, so 4084 more make 4095. The service adds one and gets 4096,
    // which is just within the limit.
    cookies.put('big', 'x'.repeat(4096 - 'big=;path=/'.length - 1));
    expect(note).not.toHaveBeenCalled();
    cookies.put('big', 'x'.repeat(5000));
    expect(note.mock.calls[0][0]).toContain("'big' possibly not set");
    expect(page.cookie).toHaveLength(5011);
  });
});
