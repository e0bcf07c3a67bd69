import { computed, signal, untracked } from '@angular/core';
import { AbstractControl, AsyncValidatorFn, FormGroup, ValidationErrors } from '@angular/forms';
import {
  BehaviorSubject,
  EMPTY,
  NEVER,
  Observable,
  Subject,
  defer,
  distinctUntilChanged,
  endWith,
  filter,
  finalize,
  map,
  of,
  switchMap,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { repeatedCalls } from '../http/repeated-calls';
import { QorFormControl } from './form-control';
import { childrenOf, fieldsOf, validityAfterChecks } from './form-state';
import { GroupLayout } from './group-layout';
import { REFUSED_UNCHECKED, isRefusedUnchecked } from './unchecked';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- as the framework's own groups
export type Controls = Record<string, AbstractControl<any>>;

/** For a control whose value is stored in another form. */
export interface Conversion {
  fromStored(stored: unknown): unknown;
  toStored?(held: unknown): unknown;
}

/** A form, or a part of one: controls with their rules and layout. The rules start in the constructor. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- as the framework's own groups
export class QorFormGroup<C extends Controls = any> extends FormGroup<C> {
  /** How many running actions lock the form. */
  readonly locks = signal(0);
  readonly locked = computed(() => this.locks() > 0);
  readonly readonly = signal(false);
  /** Counts the checks that found an error. After each, the screen shows the first one. */
  readonly failedChecks = signal(0);
  /** True if a call of `ask` has failed. The form repeats it each time the customer sends it. */
  readonly lacksAnswer = signal(false);

  /** True while stored values are written into the form: rules that react to a customer's choice do nothing then. */
  isLoading = false;

  /** Fields with an error from the server, which lasts until their value changes or the form is sent again. */
  private readonly refusedFields = new Set<AbstractControl>();
  private drawings = 0;
  private readonly closed = new Subject<void>();
  private readonly runs = new BehaviorSubject(false);
  /** How many calls of `ask` have no answer yet. */
  private unanswered = 0;
  /** Keeps the form pending while calls of `ask` have no answer, and makes it invalid once one of them has failed. */
  private readonly checkAnswers: AsyncValidatorFn = () =>
    this.lacksAnswer() ? of(REFUSED_UNCHECKED) : NEVER;

  constructor(
    controls: C,
    readonly layout?: GroupLayout,
    /** By default a group is read-only if the one around it is. */
    private readonly ownReadonly?: boolean,
    /** By the names of the controls. `patchValue` takes stored values, and `getRawValue` gives them. */
    private readonly conversions: Partial<Record<string, Conversion>> = {},
  ) {
    super(controls);
    // Forms may be created inside a computed signal, where other signals can only be written untracked.
    untracked(() => {
      this.setReadonly(ownReadonly ?? false);
      this.start();
      this.checkAll();
    });
  }

  /**
   * Use this instead of `disable()` while the form is saved: rules read no values of disabled fields, and would hide the
   * fields that depend on them.
   */
  setReadonly(readonly: boolean): void {
    this.readonly.set(readonly);
    childrenOf(this).forEach((child) => {
      if (child instanceof QorFormControl) {
        child.setGroupReadonly(readonly);
      } else if (child instanceof QorFormGroup) {
        child.setReadonly(child.ownReadonly ?? readonly);
      }
    });
  }

  /** Called by each component that draws the form. The rules run until the last of them calls `close`. */
  open(): void {
    this.drawings++;
    this.start();
  }

  close(): void {
    this.drawings--;
    if (!this.drawings) {
      this.stop();
      this.closed.next();
    }
  }

  start(): void {
    this.runs.next(true);
    childrenOf(this).forEach((child) => isRuled(child) && child.start());
  }

  stop(): void {
    this.runs.next(false);
    childrenOf(this).forEach((child) => isRuled(child) && child.stop());
  }

  /** Ignores the options, for the same reason as `setErrors` of `QorFormControl`. */
  override setErrors(errors: ValidationErrors | null): void {
    super.setErrors(errors);
  }

  /**
   * The first answer of a call that a rule of this form needs. Null means that it is loading, undefined that it has
   * failed. The form isn't sent before the call has ended. The call is cancelled when the rules stop, and made again when
   * they start.
   */
  ask<T>(answer: Observable<T | null | undefined>): Observable<T> {
    const found = answer.pipe(
      tap((reply) => reply === undefined && this.countUnanswered(0, true)),
      filter((reply) => reply !== null && reply !== undefined),
    );
    return defer(() => {
      this.countUnanswered(1);
      return this.runs.pipe(
        distinctUntilChanged(),
        switchMap((runs) => (runs ? found.pipe(endWith(null)) : EMPTY)),
        take(1),
        // Null stands for a call that has ended without data, because the server no longer has the record.
        filter((reply) => reply !== null),
        finalize(() => this.countUnanswered(-1)),
      );
    });
  }

  /**
   * Called before the form is sent: shows all errors, waits for running checks and lists, and emits whether the form is
   * valid. It emits nothing if the customer closes the form meanwhile.
   */
  check(): Observable<boolean> {
    this.markAllAsTouched();
    this.repeatChecks();
    const fields = fieldsOf(this).filter((field) => field instanceof QorFormControl);
    fields.filter(({ invalid }) => !invalid).forEach(({ dropped }) => dropped.set(null));
    return validityAfterChecks(this).pipe(
      // The customer must see that a choice was dropped while the form waited for its list.
      map((valid) => valid && !fields.some(({ dropped }) => dropped())),
      takeUntil(this.closed),
      tap((valid) => {
        if (!valid) {
          // Some fields may have appeared during the checks.
          this.markAllAsTouched();
          this.showFirstError();
        }
      }),
    );
  }

  /**
   * Shows the server's errors, by the names of the fields, and leads the customer to the first one. Returns false if
   * all these fields are disabled or missing.
   */
  refuse(errors: Record<string, ValidationErrors>): boolean {
    const fields = Object.keys(errors).filter((name) => this.get(name)?.enabled);
    fields.forEach((name) => this.mark(this.get(name)!, errors[name]));
    if (fields.length) {
      this.showFirstError();
    }
    return fields.length > 0;
  }

  /** Writes stored values into the form. Calls of `ask` start again afterwards. */
  load(values: Parameters<FormGroup<C>['patchValue']>[0]): void {
    const runs = this.runs.value;
    this.runs.next(false);
    this.isLoading = true;
    this.patchValue(values);
    this.isLoading = false;
    this.runs.next(runs);
  }

  /** Sets all values before it emits events, because rules read several fields. */
  override patchValue(...[value, options = {}]: Parameters<FormGroup<C>['patchValue']>): void {
    super.patchValue(this.fromStored(value), { onlySelf: true, emitEvent: false });
    if (options.emitEvent !== false) {
      this.emitChanges(value);
    }
    if (!options.onlySelf) {
      this.parent?.updateValueAndValidity(options);
    }
  }

  override getRawValue(): ReturnType<FormGroup<C>['getRawValue']> {
    return mapValues(super.getRawValue(), (value, name) => {
      const { toStored } = this.conversions[name] ?? {};
      return toStored ? toStored(value) : value;
    });
  }

  /** Focuses the first field that has an error. */
  showFirstError(): void {
    this.failedChecks.update((count) => count + 1);
    childrenOf(this).forEach((child) => child instanceof QorFormGroup && child.showFirstError());
  }

  /** The values that the controls would get from `patchValue`. */
  fromStored<V extends object>(stored: V): V {
    return mapValues(stored, (value, name) => {
      const control: AbstractControl | undefined = this.controls[name];
      const conversion = this.conversions[name];
      const held = conversion ? conversion.fromStored(value) : value;
      return control instanceof QorFormControl ? control.fromStored(held) : held;
    });
  }

  private mark(field: AbstractControl, errors: ValidationErrors): void {
    field.setErrors(errors);
    field.markAsTouched();
    this.refusedFields.add(field);
  }

  /** Checks fields again that the server has refused, and repeats failed calls: checks, lists and those of `ask`. */
  repeatChecks(): void {
    this.refusedFields.forEach((field) => field.updateValueAndValidity());
    this.refusedFields.clear();
    if (this.unanswered) {
      this.countUnanswered(0);
      repeatedCalls.next();
    }
    childrenOf(this).forEach((child) => {
      if (child instanceof QorFormGroup) {
        child.repeatChecks();
      } else if (child instanceof QorFormControl && (child.hasListFailed() || isRefusedUnchecked(child))) {
        child.retry();
      }
    });
  }

  private countUnanswered(change: number, hasFailed = false): void {
    this.unanswered += change;
    // Forms may be created inside a computed signal, where other signals can only be written untracked.
    untracked(() => this.lacksAnswer.set(hasFailed));
    if (this.unanswered) {
      this.addAsyncValidators(this.checkAnswers);
    } else {
      this.removeAsyncValidators(this.checkAnswers);
    }
    this.updateValueAndValidity({ emitEvent: false });
    // Emits a change of the status, but none of the value.
    this.setErrors(this.errors);
  }

  private emitChanges(patch: object): void {
    const children = Object.entries(patch).map(([name, part]) => ({ child: this.controls[name], part }));
    for (const { child, part } of children) {
      if (child instanceof QorFormGroup) {
        child.emitChanges(part ?? {});
      } else {
        (child as AbstractControl | undefined)?.updateValueAndValidity({ onlySelf: true });
      }
    }
    this.updateValueAndValidity({ onlySelf: true });
    // The list of a field may follow from other fields, so the value is compared with it after all have changed.
    children.forEach(({ child }) => child instanceof QorFormControl && child.dropMissing());
  }

  /** Checks all fields again, because validators may read fields that were created later. */
  private checkAll(): void {
    childrenOf(this).forEach((child) =>
      child instanceof QorFormGroup
        ? child.checkAll()
        : child.updateValueAndValidity({ onlySelf: true, emitEvent: false }),
    );
    this.updateValueAndValidity({ onlySelf: true, emitEvent: false });
  }
}

function isRuled(control: AbstractControl): control is QorFormControl | QorFormGroup {
  return control instanceof QorFormControl || control instanceof QorFormGroup;
}

function mapValues<V extends object>(values: V, change: (value: unknown, name: string) => unknown): V {
  return Object.fromEntries(
    Object.entries(values ?? {}).map(([name, value]) => [name, change(value, name)]),
  ) as V;
}
