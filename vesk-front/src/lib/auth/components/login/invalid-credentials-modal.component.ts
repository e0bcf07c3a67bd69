import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { REASONS_WITHOUT_PASSWORD, loginRefusal } from '@vesk-common/auth/store/login-refusal';
import { LoginErrors } from '@vesk-common/auth/auth.models';

/** Tells the customer why a sign-in has failed. */
@Component({
  selector: 'zel-invalid-credentials-modal, [zel-invalid-credentials-modal]',
  imports: [MatButton, MatDialogModule, MatIcon],
  template: `
    <mat-dialog-content>
      <h2 mat-dialog-title class="cdk-visually-hidden">Accesso non riuscito</h2>
      <mat-icon fontSet="material-icons-round">error_outline</mat-icon>
      <p>{{ reason }}</p>
    </mat-dialog-content>
    <mat-dialog-actions align="center">
      <button matButton type="button" mat-dialog-close>CHIUDI</button>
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
  private readonly refusal = loginRefusal(
    inject<LoginErrors | null>(MAT_DIALOG_DATA, { optional: true }) ?? { invalidCredential: true },
  );
  protected readonly reason =
    REASONS_WITHOUT_PASSWORD[this.refusal] ??
    (this.refusal === 'authenticatingUser'
      ? 'Si è verificato un errore inaspettato.'
      : "L'username e la password non sono validi.");
}
