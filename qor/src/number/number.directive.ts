import { Directive, ElementRef, forwardRef, inject, input } from '@angular/core';
import {
  AbstractControl,
  ControlValueAccessor,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ValidationErrors,
  Validator,
} from '@angular/forms';
import { parseNumber, toTypedNumber } from './number-text';

/**
 * A field for a number. `whole` accepts points between thousands, `decimal` opens a keyboard with a comma. Without
 * either it is for the reading of a meter, where "55.125" is an error because it may mean decimals. The control gets
 * the number, or an unreadable text and an error.
 */
@Directive({
  selector: 'input[qorNumber]',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => QorNumberDirective), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => QorNumberDirective), multi: true },
  ],
  host: {
    autocomplete: 'off',
    '[attr.inputmode]': 'qorNumber() === "decimal" ? "decimal" : "numeric"',
    '(input)': 'send()',
    '(blur)': 'onTouched()',
  },
})
export class QorNumberDirective implements ControlValueAccessor, Validator {
  readonly qorNumber = input<'' | 'whole' | 'decimal'>('');

  private readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private onChange: (value: number | string | null) => void = () => {};
  protected onTouched = () => {};

  writeValue(value: number | string | null): void {
    this.element.value = typeof value === 'number' ? toTypedNumber(value) : (value ?? '');
  }

  registerOnChange(onChange: (value: number | string | null) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(disabled: boolean): void {
    this.element.disabled = disabled;
  }

  validate({ value }: AbstractControl<number | string | null>): ValidationErrors | null {
    return typeof value === 'string' ? { number: { unreadable: true } } : null;
  }

  protected send(): void {
    const typed = this.element.value;
    const value = parseNumber(typed, this.qorNumber() === 'whole');
    this.onChange(value === undefined ? typed : value);
  }
}
