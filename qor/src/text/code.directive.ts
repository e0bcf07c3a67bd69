import { Directive, ElementRef, forwardRef, inject } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

/** For codes that are printed in groups, such as an IBAN: the control gets them without blanks and invisible characters. */
@Directive({
  selector: 'input[qorCode]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => QorCodeDirective), multi: true }],
  host: { autocapitalize: 'characters', '(input)': 'send()', '(blur)': 'onTouched()' },
})
export class QorCodeDirective implements ControlValueAccessor {
  private readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private onChange: (code: string) => void = () => {};
  protected onTouched = () => {};

  writeValue(code: string | null): void {
    this.element.value = code ?? '';
  }

  registerOnChange(onChange: (code: string) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(disabled: boolean): void {
    this.element.disabled = disabled;
  }

  protected send(): void {
    this.onChange(this.element.value.replace(/[\s\p{Cf}]/gu, ''));
  }
}
