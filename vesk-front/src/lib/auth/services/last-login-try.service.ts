import { Injectable, signal } from '@angular/core';

/** The credentials of the latest sign-in, in memory only. A login form that is created during the sign-in shows them. */
@Injectable({ providedIn: 'root' })
export class LastLoginTry {
  readonly credentials = signal({ username: '', password: '' });
}
