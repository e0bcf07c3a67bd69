import { ChangeDetectionStrategy, Component, ElementRef, input, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';

/** Messages set codes in groups: what the server compares has no blanks and dashes. */
export const smsCode = (typed: string) => typed.replace(/[\s\p{Dash}]/gu, '');

/** Where a code is typed that came by SMS. Around the text that says what is wrong with it. */
@Component({
  selector: 'zel-sms-code-field',
  imports: [MatFormFieldModule, MatInput, ReactiveFormsModule],
  template: `
    <mat-form-field>
      <mat-label>{{ label() }}{{ required() ? ' *' : '' }}</mat-label>
      <input
        #code
        matInput
        autocomplete="one-time-code"
        [attr.inputmode]="inputmode()"
        [formControl]="control()"
        [placeholder]="placeholder()"
        [readonly]="readonly()"
      />
      <mat-error><ng-content /></mat-error>
    </mat-form-field>
  `,
  styles: `
    :host,
    mat-form-field {
      display: block;
      width: 100%;
    }

    // Other placeholders repeat the label, and are hidden.
    input {
      --mat-form-field-outlined-input-text-placeholder-color: var(--mat-sys-on-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SmsCodeFieldComponent {
  readonly control = input.required<FormControl<string | null> | FormControl<string>>();
  readonly label = input('Inserisci il codice');
  readonly placeholder = input('');
  readonly readonly = input(false);
  /** Only marks the field: what is missing in it depends on its control. */
  readonly required = input(false);
  /** Which keys a phone offers. */
  readonly inputmode = input<string>();

  private readonly code = viewChild.required<ElementRef<HTMLInputElement>>('code');

  focus(): void {
    this.code().nativeElement.focus();
  }
}
