import { Injectable } from '@angular/core';

/**
 * What somebody has typed who left the sign-up before its end, passwords excepted: they find it there when they come
 * back. It lives as long as the app runs, and nowhere else.
 */
@Injectable({ providedIn: 'root' })
export class RegistrazioneDraft {
  entries: Record<string, unknown> = {};
}
