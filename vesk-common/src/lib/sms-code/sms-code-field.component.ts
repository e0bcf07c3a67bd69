import { ChangeDetectionStrategy, Component, ElementRef, input, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';

/** Removes blanks and dashes, because messages show codes in groups and the server compares them without. */
export const smsCode = (typed: string) => typed.replace(/[\s\p{Dash}]/gu, '');

/** A field for a code that came by SMS. Its content is the text of an error. */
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

    // Shows the placeholder. Elsewhere placeholders are hidden, because they repeat the label.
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
  /** Only marks the label. The control has its own validators. */
  readonly required = input(false);
  /** The keyboard that a phone shows. */
  readonly inputmode = input<string>();

  private readonly code = viewChild.required<ElementRef<HTMLInputElement>>('code');

  /** Selects the text, too, so that a new code replaces an old one. */
  focus(): void {
    this.code().nativeElement.focus();
    this.code().nativeElement.select();
  }
}
