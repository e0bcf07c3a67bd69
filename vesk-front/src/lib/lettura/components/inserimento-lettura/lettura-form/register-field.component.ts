/*
 * Renders one numeric input around a form control that the parent creates and keeps. The parent
 * also supplies the validators, so this component only displays the control's state and turns its
 * errors into Italian texts. The hint appears twice in the template because Material replaces
 * hints with errors once a field shows an error; the second copy keeps it readable then.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { QorNumberDirective } from '@qor/number/number.directive';

/** The field for one register of a meter. */
@Component({
  selector: 'zel-register-field',
  imports: [DaloErrorMessageDirective, MatFormFieldModule, MatInput, QorNumberDirective, ReactiveFormsModule],
  template: `
    <mat-form-field hideRequiredMarker floatLabel="always">
      <mat-label>{{ label() }}</mat-label>
      <input matInput qorNumber [placeholder]="label()" [formControl]="control()" />
      <span matTextSuffix>&nbsp;{{ unit() }}</span>
      @if (hint()) {
        <mat-hint>{{ hint() }}</mat-hint>
      }
      <mat-error
        daloErrorMessage
        [field]="control()"
        [textRequired]="'Inserisci il valore di ' + reading()"
        [textMax]="'Il valore massimo di ' + reading() + ' inseribile è ' + max()"
        [textGeneric]="'Il valore di ' + reading() + ' non è valido'"
      />
      @if (hint()) {
        <mat-error class="hint">{{ hint() }}</mat-error>
      }
    </mat-form-field>
  `,
  styleUrl: './register-field.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegisterFieldComponent {
  /**
   * The same control feeds the input and the error message, so a validator set by the parent is
   * reflected here without further wiring.
   */
  readonly control = input.required<FormControl<number | null>>();
  readonly label = input.required<string>();
  readonly unit = input.required<string>();
  readonly hint = input('');
  /**
   * Used only in the error text. The limit itself is enforced by the control's validators, so both
   * must come from the same number: maxReading(5, 7) gives 99999.
   */
  readonly max = input.required<number>();
  /** The word for the value in error messages. */
  readonly reading = input('lettura');
}
