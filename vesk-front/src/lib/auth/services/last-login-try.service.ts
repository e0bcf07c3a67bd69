import { Injectable, signal } from '@angular/core';

/**
 * The latest sign-in, in memory only. It also decides which login form shows a refusal and the steps after it. All login
 * forms of a page read and write it.
 */
@Injectable({ providedIn: 'root' })
export class LastLoginTry {
  /** A login form that is created during the sign-in shows them. */
  readonly credentials = signal({ username: '', password: '' });
  /**
   * The login dialog that shows refusals and the steps after them, or the plain form that is loading this dialog. Other
   * forms leave refusals to it, because each would send a mail or an SMS of its own.
   */
  refusalHandler?: object;
}
