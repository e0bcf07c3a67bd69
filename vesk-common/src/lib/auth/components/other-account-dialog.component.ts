/*
 * Asks before a link signs the customer in to an account, and words the reason by whether somebody
 * is signed in already. Only "Accedi" closes with true; callers must take any other result, such
 * as undefined after Escape, as a no. The focus starts on "Annulla", so that a hasty Enter does
 * not accept.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { getAuth } from '@vesk-common/auth/session-selectors';

/** Asks whether the customer wants to sign in with the account of a link. Closes with true if so. */
@Component({
  selector: 'zel-other-account-dialog',
  imports: [MatButton, MatDialogModule],
  template: `
    <h2 mat-dialog-title>Vuoi accedere come {{ username }}?</h2>
    <mat-dialog-content>
      <p>
        {{
          isSignedIn
            ? 'Il link che hai aperto è di un altro account.'
            : 'Il link che hai aperto accede con questo account.'
        }}
        Se non te lo aspettavi, annulla.
      </p>
    </mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton type="button" cdkFocusInitial mat-dialog-close>Annulla</button>
      <button matButton="filled" type="button" [mat-dialog-close]="true">Accedi</button>
    </mat-dialog-actions>
  `,
  styles: `
    h2 {
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OtherAccountDialogComponent {
  /**
   * Whoever opens the dialog must pass the username of the link's account as its data.
   */
  protected readonly username = inject<string>(MAT_DIALOG_DATA);

  /**
   * Read once, so the text stays the same if the session ends while the question is open.
   */
  protected readonly isSignedIn = Boolean(inject(Store).selectSignal(getAuth)().user);
}
