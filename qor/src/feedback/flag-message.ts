import { Injectable, inject } from '@angular/core';
import { MatSnackBar } from '@angular/material/snack-bar';

/** Short notices at the foot of the screen. */
@Injectable({ providedIn: 'root' })
export class QorFlagMessage {
  private readonly snackBar = inject(MatSnackBar);

  success(text: string): void {
    this.snackBar.open(text, undefined, { duration: 4000 });
  }

  /** The customer reads title and details; the message id names the notice in the code only. */
  warning(title: string, _messageId?: string, details?: string): void {
    const text = details ? `${title}: ${details}` : title;
    // Long texts stay longer, because no other place repeats them.
    this.snackBar.open(text, 'Chiudi', { duration: Math.max(10_000, text.length * 150) });
  }
}
