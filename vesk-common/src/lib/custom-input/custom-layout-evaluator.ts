import { AbstractControl } from '@angular/forms';
import { Bound, FieldRules, RequestState, readCustomLayout } from './field-rules';

/** The rules of one field of a first-generation request, evaluated for one control. */
export class CustomLayoutEvaluator {
  readonly hint: string | null;
  private readonly rules: FieldRules;

  constructor(
    customLayout: string | null | undefined,
    private readonly control: AbstractControl,
    reclamo?: RequestState | null,
  ) {
    this.rules = new FieldRules(readCustomLayout(customLayout), reclamo);
    this.hint = this.rules.hint;
  }

  get isHidden(): boolean {
    return this.rules.isHidden(this.control);
  }

  get isRequired(): boolean {
    return this.rules.isRequired(this.control);
  }

  get min(): Bound | null {
    return this.rules.bound('minFn', this.control);
  }

  get max(): Bound | null {
    return this.rules.bound('maxFn', this.control);
  }

  /** The value that the field must get. It is the current one if the rule gives none. */
  get value(): unknown {
    if (!this.rules.has('valueFn')) {
      return null;
    }
    const value = this.rules.value(this.control);
    return value === undefined ? this.control.value : value;
  }

  /** Use it only if `useValidator` is true. */
  get isValid(): boolean {
    return this.rules.has('validatorFn') && this.rules.isValid(this.control);
  }

  get useValue(): boolean {
    return this.rules.has('valueFn') && this.isHidden;
  }

  get useValidator(): boolean {
    return this.rules.has('validatorFn') && !this.isHidden;
  }
}
