import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIcon } from '@angular/material/icon';
import { MatInput } from '@angular/material/input';
import { map } from 'rxjs';
import { controlErrors } from '@qor/error-messages/control-errors';
import { FormFieldWasValidatedAsyncDirective } from '@qor/forms/fields/was-validated-async.directive';
import { retryUntilLoaded } from '@vesk-common/http/retry-until-loaded';
import { passwordPolicyMessage } from '../../models/password-policy';
import { RegistrazioneService } from '../../services/registrazione.service';

/** Input for a new password, with the server's rules as its hint. The control needs `passwordPolicyValidator`. */
@Component({
  selector: 'zel-new-password-field',
  imports: [
    FormFieldWasValidatedAsyncDirective,
    MatFormFieldModule,
    MatIcon,
    MatIconButton,
    MatInput,
    ReactiveFormsModule,
  ],
  template: `
    <mat-form-field hideRequiredMarker>
      <mat-label>{{ label() }}</mat-label>
      <input
        matInput
        autocomplete="new-password"
        autocapitalize="none"
        [formControl]="control()"
        [placeholder]="label()"
        [type]="passwordIsShown() ? 'text' : 'password'"
      />
      <button
        matIconButton
        matSuffix
        type="button"
        aria-label="Mostra password"
        [attr.aria-pressed]="passwordIsShown()"
        (click)="passwordIsShown.set(!passwordIsShown())"
      >
        <mat-icon fontSet="material-icons-round">{{
          passwordIsShown() ? 'visibility_off' : 'visibility'
        }}</mat-icon>
      </button>
      <mat-hint>{{ passwordHint() }}</mat-hint>
      @for (line of errorLines(); track line) {
        <mat-error>{{ line }}</mat-error>
      }
      @if (!errorLines().includes(passwordHint())) {
        <mat-error class="hint">{{ passwordHint() }}</mat-error>
      }
    </mat-form-field>
  `,
  styles: `
    mat-form-field {
      width: 100%;
    }

    // Keeps the room that the usual rules need, so that nothing moves when they arrive.
    :is(mat-hint, .hint):empty::after {
      content: 'Usa almeno 8 caratteri. Includi almeno un numero, una lettera minuscola e una lettera maiuscola.';
      visibility: hidden;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPasswordFieldComponent {
  readonly control = input.required<FormControl<string | null>>();
  readonly label = input('Nuova password');
  readonly textRequired = input('Inserisci una password');

  protected readonly passwordIsShown = signal(false);
  /** The server answers an empty password with all its rules. */
  protected readonly passwordHint = toSignal(
    retryUntilLoaded(inject(RegistrazioneService).checkPasswordPolicy('')).pipe(
      map((reply) => (reply?.data ? passwordPolicyMessage(reply.data) : '')),
    ),
    { initialValue: '' },
  );

  private readonly errors = controlErrors(this.control);

  protected readonly errorLines = computed(() => {
    const { required, maxLength, policy, lastDistinctPasswordNumber, minutesBetweenPasswordChanges } =
      this.errors() ?? {};
    return [
      required && this.textRequired(),
      maxLength && `La password può essere lunga massimo ${maxLength} caratteri`,
      policy && (this.passwordHint() || passwordPolicyMessage(policy)),
      lastDistinctPasswordNumber && 'La password deve essere diversa dalle ultime password utilizzate',
      minutesBetweenPasswordChanges &&
        `Per poter cambiare nuovamente la password devi attendere ${minutesBetweenPasswordChanges} minuti`,
    ].filter((line): line is string => Boolean(line));
  });
}
