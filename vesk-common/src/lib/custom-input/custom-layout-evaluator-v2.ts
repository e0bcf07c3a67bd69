import { AbstractControl, ValueChangeEvent } from '@angular/forms';
import { EMPTY, Observable, defer, filter, map, mergeMap, startWith } from 'rxjs';
import { followGroup } from '@qor/forms/follow-siblings';
import { Bound, FieldRules, RequestState, readCustomLayout } from './field-rules';

/**
 * The rules of one field of a second-generation request. The streams emit at once, and after each change of the
 * control's group.
 */
export class CustomLayoutEvaluatorV2 {
  readonly hint: string | null;
  readonly useRequired: boolean;
  readonly useMin: boolean;
  readonly useMax: boolean;
  readonly useValue: boolean;
  readonly useValidator: boolean;
  private readonly rules: FieldRules;

  constructor(customLayout: string | null | undefined, reclamo?: RequestState | null) {
    this.rules = new FieldRules(readCustomLayout(customLayout, console.warn), reclamo);
    this.hint = this.rules.hint;
    this.useRequired = this.rules.has('requiredFn');
    this.useMin = this.rules.has('minFn');
    this.useMax = this.rules.has('maxFn');
    this.useValue = this.rules.has('valueFn');
    this.useValidator = this.rules.has('validatorFn');
  }

  isRequired(control: AbstractControl): boolean {
    return this.rules.isRequired(control);
  }

  min(control: AbstractControl): Bound | null {
    return this.rules.bound('minFn', control);
  }

  max(control: AbstractControl): Bound | null {
    return this.rules.bound('maxFn', control);
  }

  isValid(control: AbstractControl): boolean {
    return this.rules.isValid(control);
  }

  isHidden(control: AbstractControl): Observable<boolean> {
    return follow(control, () => this.rules.isHidden(control));
  }

  isRequired$(control: AbstractControl): Observable<boolean> {
    return follow(control, () => this.isRequired(control));
  }

  getMin(control: AbstractControl): Observable<Bound | null> {
    return follow(control, () => this.min(control));
  }

  getMax(control: AbstractControl): Observable<Bound | null> {
    return follow(control, () => this.max(control));
  }

  isValid$(control: AbstractControl): Observable<boolean> {
    return follow(control, () => this.isValid(control));
  }

  getHint(control: AbstractControl): Observable<string | null> {
    return follow(control, () => this.hint);
  }

  /**
   * Emits each value that the control must get. Write it with `emitEvent: false` and no other option. If the rule no
   * longer gives a value, this emits null, but only if the control's value came from the rule.
   */
  getValue(control: AbstractControl): Observable<unknown> {
    return defer(() => {
      let fromRule: unknown;
      // The events of a group come before its `valueChanges`, so computed values are written before the other streams
      // are evaluated.
      const changes = control.parent?.events.pipe(filter((event) => event instanceof ValueChangeEvent));
      return (changes ?? EMPTY).pipe(
        startWith(null),
        mergeMap(() => {
          const value = this.rules.value(control);
          const isFromRule = control.value === fromRule;
          fromRule = value ?? undefined;
          if (value === control.value) {
            return [];
          }
          if (value === undefined) {
            return isFromRule ? [null] : [];
          }
          return [value];
        }),
      );
    });
  }
}

function follow<T>(control: AbstractControl, read: () => T): Observable<T> {
  return followGroup(control).pipe(map(read));
}
