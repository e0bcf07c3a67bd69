/*
 * Writes messages to the console if logging is enabled and their level reaches a threshold. The
 * constructor sets both from the cookies: with a developer's cookie everything is written, without
 * one nothing is until logging is enabled, and then only from warn upwards. Each level leads to a
 * console channel and a name that goes before the message.
 */
import { Injectable, inject } from '@angular/core';
import { CookieService } from '@vesk-common/storage/cookie.service';

/**
 * The order matters: `log` compares the numbers, from trace (0) to fatal (5).
 */
export enum LogLevel {
  trace,
  debug,
  info,
  warn,
  error,
  fatal,
}

const DEVELOPER_COOKIES = ['vesk-developer', 'zel_developer', 'zel_debug'];

type Write = (...items: unknown[]) => void;

/**
 * These look up the console method at each call, so a method that is replaced later is used too.
 */
const debug: Write = (...items) => console.debug(...items);
const info: Write = (...items) => console.info(...items);
const warn: Write = (...items) => console.warn(...items);
const error: Write = (...items) => console.error(...items);

const OUTPUTS: Record<LogLevel, { write: Write; name: string }> = {
  [LogLevel.trace]: { write: debug, name: 'Trace' },
  [LogLevel.debug]: { write: debug, name: 'Debug' },
  [LogLevel.info]: { write: info, name: 'Info' },
  [LogLevel.warn]: { write: warn, name: 'Warn' },
  [LogLevel.error]: { write: error, name: 'Error' },
  [LogLevel.fatal]: { write: error, name: 'Fatal' },
};

/** Writes to the console only when one of the developers' cookies is set. */
@Injectable({ providedIn: 'root' })
export class LoggingService {
  private enabled: boolean;
  private readonly threshold: LogLevel;

  constructor() {
    const cookies = inject(CookieService);
    this.enabled = DEVELOPER_COOKIES.some((name) => Boolean(cookies.get(name)));
    this.threshold = this.enabled ? LogLevel.trace : LogLevel.warn;
  }

  enableLogging(): void {
    this.enabled = true;
  }

  disableLogging(): void {
    this.enabled = false;
  }

  /** Has no effect, because only the developers' cookies decide what is written. */
  setMinLevel(_level: LogLevel): void {}

  log(level: LogLevel, ...details: unknown[]): void {
    if (!this.enabled || level < this.threshold) {
      return;
    }
    // A console that throws must not break the caller, so the failure goes to the debug channel
    // instead.
    try {
      const { write, name } = OUTPUTS[level];
      write(`${name}: `, ...details);
    } catch (failure) {
      debug(`Error while logging ${level}, with args${toJsonText(details)}`);
      debug(failure);
    }
  }
}

/**
 * `JSON.stringify` throws on circular objects, for example. The report then goes out without the
 * arguments.
 */
function toJsonText(details: unknown[]): string {
  try {
    return JSON.stringify(details);
  } catch {
    return '';
  }
}
