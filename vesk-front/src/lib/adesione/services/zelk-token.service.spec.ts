/*
 * Tests how an enrollment keeps its client id and gets, shares and renews its access token, with a
 * mock HTTP server. Callers have to ask before `answer` is called, because it settles a request
 * that is already open.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { playedServer } from '@vesk-common/testing/played-server';
import { ZelkTokenService } from './zelk-token.service';

describe('the client of an enrollment', () => {
  const MINUTE = 60_000;
  let server: HttpTestingController;

  // A new test module drops the service with its memory, as a reload would, so only localStorage
  // can carry the id over.
  const start = () => {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({ providers: playedServer() });
    server = TestBed.inject(HttpTestingController);
    return TestBed.inject(ZelkTokenService);
  };
  // Only the middle one of the three parts has content, with the expiry in seconds as in a JWT. A
  // life of 60000 ms puts `exp` 60 seconds ahead.
  const tokenFor = (life: number) => `.${btoa(JSON.stringify({ exp: (Date.now() + life) / 1000 }))}.`;
  // Fails unless exactly one request with this path is open, which also proves that callers share
  // it.
  const answer = (path: string, accessToken: string, refreshToken = 'again') => {
    const call = server.expectOne(({ url }) => url.endsWith(`/contracts/${path}`));
    call.flush({ data: { accessToken, refreshToken } });
    return call.request.body;
  };
  /** What somebody who asks for a token gets. */
  const asked = (service: ZelkTokenService) => {
    const got: string[] = [];
    service.getToken().subscribe({ next: (token) => got.push(token), error: () => got.push('failure') });
    return got;
  };

  // Without this a test would start with the client id of the one before.
  beforeEach(() => localStorage.clear());
  afterEach(() => vi.useRealTimers());

  it('keeps its id over a reload', () => {
    const { clientId } = start();
    expect(clientId).toBeTruthy();
    expect(localStorage.getItem('zelk-cliId')).toBe(clientId);
    expect(start().clientId).toBe(clientId);
  });

  it('asks once for all who wait, renews what has expired, and asks anew for a cleared token', () => {
    vi.useFakeTimers();
    const service = start();
    const { clientId, fingerprint } = service;
    const first = tokenFor(MINUTE);
    const waiting = [asked(service), asked(service)];
    expect(answer('auth', first)).toEqual({ clientId, fingerprint });
    expect([...waiting, asked(service)]).toEqual([[first], [first], [first]]);

    // Two minutes exceed the token's life of one, so the next caller causes a renewal with the
    // refresh token from the first answer.
    vi.advanceTimersByTime(2 * MINUTE);
    const second = tokenFor(MINUTE);
    const renewed = asked(service);
    expect(answer('refresh-auth', second)).toEqual({ clientId, fingerprint, refreshToken: 'again' });
    expect(renewed).toEqual([second]);

    service.clearToken();
    const third = asked(service);
    // After a clear the path is 'auth' again, not 'refresh-auth'. A token without a readable
    // expiry is passed on, too.
    answer('auth', 'opaque');
    expect(third).toEqual(['opaque']);
    server.verify();
  });

  it('tells a failure to all who wait, and asks again for the next', () => {
    const service = start();
    const waiting = [asked(service), asked(service)];
    server.expectOne(() => true).flush({}, { status: 500, statusText: 'Fault' });
    expect(waiting).toEqual([['failure'], ['failure']]);
    const next = asked(service);
    answer('auth', 'opaque');
    expect(next).toEqual(['opaque']);
  });
});
