/*
 * Checks what the logger writes with and without a developer's cookie, and when the console itself
 * throws. Spies on the console collect each call as its channel followed by its items, and a fake
 * cookie service decides how the logger starts. The cookies are read in the constructor, so they
 * must be given before the logger is created.
 */
import { TestBed } from '@angular/core/testing';
import { CookieService } from '@vesk-common/storage/cookie.service';
import { LogLevel, LoggingService } from './logging.service';

describe('the logger', () => {
  const written: unknown[][] = [];

  beforeEach(() => {
    // The spies keep pushing to this same array, so it is emptied and not replaced.
    written.length = 0;
    for (const channel of ['debug', 'info', 'warn', 'error'] as const) {
      vi.spyOn(console, channel).mockImplementation((...items) => written.push([channel, ...items]));
    }
  });

  function createLogger(cookies: Record<string, string>): LoggingService {
    TestBed.configureTestingModule({
      providers: [{ provide: CookieService, useValue: { get: (name: string) => cookies[name] } }],
    });
    return TestBed.inject(LoggingService);
  }

  it('is silent on a customer’s phone, whatever happens', () => {
    const logger = createLogger({ 'vesk-developer': '', other: '1' });
    logger.log(LogLevel.fatal, 'broken');
    expect(written).toEqual([]);

    // Enabling leaves the threshold at warn, as the constructor set it without a cookie, and
    // `setMinLevel` changes nothing. So info (2) is dropped and warn (3) is written.
    logger.enableLogging();
    logger.setMinLevel(LogLevel.trace);
    logger.log(LogLevel.info, 'note');
    logger.log(LogLevel.warn, 'careful');
    expect(written).toEqual([['warn', 'Warn: ', 'careful']]);
  });

  it('writes every level when a developer’s cookie is set', () => {
    const logger = createLogger({ zel_debug: '1' });
    const details = { rows: 3 };
    logger.log(LogLevel.trace, 'read', details);
    logger.log(LogLevel.fatal, 'broken');
    logger.disableLogging();
    logger.log(LogLevel.error, 'unheard');
    expect(written).toEqual([
      ['debug', 'Trace: ', 'read', details],
      ['error', 'Fatal: ', 'broken'],
    ]);
  });

  // The failed message is reported through `console.debug`, which still works here: first the
  // level as its number, 3 for warn, with the arguments as JSON, then the error itself.
  it('catches errors of the console', () => {
    const logger = createLogger({ zel_debug: '1' });
    const failure = new Error('no console');
    vi.spyOn(console, 'warn').mockImplementation(() => {
      throw failure;
    });
    logger.log(LogLevel.warn, 'careful', 1);
    expect(written).toEqual([
      ['debug', 'Error while logging 3, with args["careful",1]'],
      ['debug', failure],
    ]);
  });
});
