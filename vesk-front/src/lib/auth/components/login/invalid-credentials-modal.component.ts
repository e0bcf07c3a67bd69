import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { LoginErrors } from '@vesk-common/session/auth.models';

/** Tells that a sign-in was refused, whatever the reason, or that it got no answer. */
@Component({
  selector: 'zel-invalid-credentials-modal, [zel-invalid-credentials-modal]',
  imports: [MatButton, MatDialogModule, MatIcon],
  template: `
    <mat-dialog-content>
      <mat-icon fontSet="material-icons-round">error_outline</mat-icon>
      <p>
        {{
          isUnanswered
            ? 'Si è verificato un errore inaspettato.'
            : "L'username e la password non sono validi."
        }}
      </p>
    </mat-dialog-content>
    <mat-dialog-actions align="center">
      <button matButton mat-dialog-close>CHIUDI</button>
    </mat-dialog-actions>
  `,
  styles: `
    mat-dialog-content {
      text-align: center;
    }

    mat-icon {
      color: var(--mat-sys-error);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvalidCredentialsModalComponent {
  protected readonly isUnanswered = inject<LoginErrors | null>(MAT_DIALOG_DATA, { optional: true })
    ?.apiNotReachable;
}
