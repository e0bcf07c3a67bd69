/*
 * Checks how ZelkTokenService gets, shares, renews and drops its token, with a mock server and,
 * where expiry matters, a fake clock. `start` creates the service, `tokensOf` subscribes as one
 * caller, and `answer` then replies to the request that this caused. That order matters, because
 * nothing is sent before a caller subscribes.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { ZelkTokenService } from './token.service';

describe('ZelkTokenService', () => {
  const MINUTE = 60_000;
  let server: HttpTestingController;

  // Resetting the module gives a new service instance while localStorage survives, so a second
  // call in one test acts like a page reload.
  const start = () => {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({ providers: provideMockServer() });
    server = TestBed.inject(HttpTestingController);
    return TestBed.inject(ZelkTokenService);
  };
  // Only the middle part of the token is filled, since that is where a JWT keeps its claims. `exp`
  // counts seconds, hence the division of the milliseconds by 1000.
  const tokenFor = (life: number) => `.${btoa(JSON.stringify({ exp: (Date.now() + life) / 1000 }))}.`;
  const answer = (path: string, accessToken: string, refreshToken = 'again') => {
    const call = server.expectOne(({ url }) => url.endsWith(`/contracts/${path}`));
    call.flush({ data: { accessToken, refreshToken } });
    return call.request.body;
  };
  /** Collects the tokens that one caller gets. */
  const tokensOf = (service: ZelkTokenService) => {
    const tokens: string[] = [];
    service
      .getToken()
      .subscribe({ next: (token) => tokens.push(token), error: () => tokens.push('failure') });
    return tokens;
  };

  // A client id left by an earlier test would otherwise be taken over by the next service.
  beforeEach(() => localStorage.clear());
  afterEach(() => vi.useRealTimers());

  it('keeps the client id after a reload', () => {
    const { clientId } = start();
    expect(clientId).toBeTruthy();
    expect(localStorage.getItem('zelk-cliId')).toBe(clientId);
    expect(start().clientId).toBe(clientId);
  });

  it('shares one request among callers, renews an expired token, and replaces a cleared one', () => {
    vi.useFakeTimers();
    const service = start();
    const { clientId, fingerprint } = service;
    const first = tokenFor(MINUTE);
    const waiting = [tokensOf(service), tokensOf(service)];
    expect(answer('auth', first)).toEqual({ clientId, fingerprint });
    expect([...waiting, tokensOf(service)]).toEqual([[first], [first], [first]]);

    // The first token lives for one minute and the clock moves on by two, so the next caller
    // triggers a renewal with the stored refresh token.
    vi.advanceTimersByTime(2 * MINUTE);
    const second = tokenFor(MINUTE);
    const renewed = tokensOf(service);
    expect(answer('refresh-auth', second)).toEqual({ clientId, fingerprint, refreshToken: 'again' });
    expect(renewed).toEqual([second]);

    // Clearing drops the refresh token as well, so the next request goes to `auth` and not to
    // `refresh-auth`.
    service.clearToken();
    const third = tokensOf(service);
    answer('auth', 'opaque');
    expect(third).toEqual(['opaque']);
    server.verify();
  });

  it('gives a failure to all waiting callers, and sends a new request for the next one', () => {
    const service = start();
    const waiting = [tokensOf(service), tokensOf(service)];
    // `expectOne` also proves that the two callers caused a single request.
    server.expectOne(() => true).flush({}, { status: 500, statusText: 'Fault' });
    expect(waiting).toEqual([['failure'], ['failure']]);
    const next = tokensOf(service);
    answer('auth', 'opaque');
    expect(next).toEqual(['opaque']);
  });
});
