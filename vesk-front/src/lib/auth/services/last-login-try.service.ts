import { Injectable, signal } from '@angular/core';

/** The credentials of the latest sign-in, in memory only: a form made anew meanwhile goes on from them. */
@Injectable({ providedIn: 'root' })
export class LastLoginTry {
  readonly credentials = signal({ username: '', password: '' });
}
