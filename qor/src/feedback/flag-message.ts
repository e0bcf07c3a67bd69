import { Injectable, inject } from '@angular/core';
import { MatSnackBar } from '@angular/material/snack-bar';

/** Short notices at the foot of the screen. */
@Injectable({ providedIn: 'root' })
export class QorFlagMessage {
  private readonly snackBar = inject(MatSnackBar);

  /** `messageId` tells notices of the same title apart for support; the user reads title and details. */
  warning(title: string, messageId?: string, details?: string): void {
    void messageId;
    this.snackBar.open([title, details].filter(Boolean).join('\n'), 'Chiudi', { duration: 10_000 });
  }
}
