import { Directive, ElementRef, OnInit, forwardRef, inject, input } from '@angular/core';
import {
  AbstractControl,
  ControlValueAccessor,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ValidationErrors,
  Validator,
} from '@angular/forms';
import { QorCountryPicker } from './country-picker.component';
import { isPhoneNumber, joinPhoneNumber, splitPhoneNumber } from './phone-number';

/**
 * Digits that the server has stored in its own way, such as "0522 123456/7". Typed digits follow a "+" without spaces.
 * After a reload, `pristine` doesn't tell them apart, because restored fields are dirty.
 */
const STORED = /^(?!\+\d*$)[\d\s()+./-]+$/;

/** A telephone number: the control gets the picked country's prefix and the typed digits as one text. */
@Directive({
  selector: 'input[qorPhone]',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => QorPhoneDirective), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => QorPhoneDirective), multi: true },
  ],
  host: {
    autocomplete: 'tel',
    inputmode: 'tel',
    '(input)': 'send()',
    '(change)': 'showPrefix()',
    '(blur)': 'onTouched()',
  },
})
export class QorPhoneDirective implements ControlValueAccessor, Validator, OnInit {
  readonly qorPhone = input.required<QorCountryPicker>();
  /** Accepts any value until the customer changes it. */
  readonly qorPhoneTrusts = input<boolean>();

  private readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private onChange: (number: string) => void = () => {};
  protected onTouched = () => {};

  ngOnInit(): void {
    this.qorPhone().picked.subscribe(() => this.send());
  }

  writeValue(number: string | null): void {
    const { prefix, typed } = splitPhoneNumber(number ?? '');
    this.qorPhone().prefix.set(prefix);
    this.element.value = typed;
  }

  registerOnChange(onChange: (number: string) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(disabled: boolean): void {
    this.element.disabled = disabled;
    this.qorPhone().disabled.set(disabled);
  }

  validate({ pristine, value }: AbstractControl<string | null>): ValidationErrors | null {
    return !value || isPhoneNumber(value) || (this.qorPhoneTrusts() && (pristine || STORED.test(value)))
      ? null
      : { custom: { text: 'Inserisci un numero di telefono valido' } };
  }

  protected send(): void {
    this.onChange(joinPhoneNumber(this.qorPhone().prefix(), this.element.value));
  }

  /** A number with a prefix, typed or filled in, selects its country in the picker. */
  protected showPrefix(): void {
    const number = joinPhoneNumber(this.qorPhone().prefix(), this.element.value);
    if (number.startsWith('+')) {
      this.writeValue(number);
      this.send();
    }
  }
}
