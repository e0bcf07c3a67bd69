import { Injectable } from '@angular/core';

/** Keeps the fields of an unfinished sign-up, except passwords, until the app is closed. */
@Injectable({ providedIn: 'root' })
export class RegistrazioneDraft {
  entries: Record<string, unknown> = {};
}
