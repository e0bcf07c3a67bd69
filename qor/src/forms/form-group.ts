import { computed, signal, untracked } from '@angular/core';
import { AbstractControl, FormGroup, ValidationErrors } from '@angular/forms';
import {
  BehaviorSubject,
  EMPTY,
  Observable,
  Subject,
  distinctUntilChanged,
  map,
  switchMap,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { QorFormControl } from './form-control';
import { childrenOf, fieldsOf, settled } from './form-state';
import { GroupLayout } from './group-layout';
import { isRefusedUnchecked } from './unchecked';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- as the framework's own groups
export type Controls = Record<string, AbstractControl<any>>;

/** For a control whose value is stored in another shape. */
export interface Conversion {
  fromStored(stored: unknown): unknown;
  toStored?(held: unknown): unknown;
}

/** A form, or a part of one: controls with their layout. Its rules run from the moment that it is built. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- as the framework's own groups
export class QorFormGroup<C extends Controls = any> extends FormGroup<C> {
  /** How many things run with what it holds. Meanwhile it is closed to the customer. */
  readonly locks = signal(0);
  readonly locked = computed(() => this.locks() > 0);
  readonly readonly = signal(false);
  /** How often `check` found something wrong: each time the customer is led to it. */
  readonly refusals = signal(0);

  /** True while stored values are written into the form: rules that react to a customer's choice do nothing then. */
  isLoading = false;

  /** What was said of them holds until they change or are to be sent again. */
  private readonly refused = new Set<AbstractControl>();
  private drawings = 0;
  private readonly left = new Subject<void>();
  private readonly runs = new BehaviorSubject(false);

  constructor(
    controls: C,
    readonly layout?: GroupLayout,
    /** Without it the group is as the one around it. */
    private readonly ownReadonly?: boolean,
    /** By the names of the controls. What the group is patched with, and its raw value, are as they are stored. */
    private readonly conversions: Partial<Record<string, Conversion>> = {},
  ) {
    super(controls);
    // Forms follow from what they show, and are then made inside a computed signal.
    untracked(() => {
      this.setReadonly(ownReadonly ?? false);
      this.start();
      this.checkAll();
    });
  }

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

  /** Its rules run as long as it is drawn anywhere. */
  enter(): void {
    this.drawings++;
    this.start();
  }

  leave(): void {
    this.drawings--;
    if (!this.drawings) {
      this.stop();
      this.left.next();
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

  /** The first answer to what somebody asks for this form. Only while its rules run is there anybody to ask for. */
  ask<T>(answer: Observable<T>): Observable<T> {
    return this.runs.pipe(
      distinctUntilChanged(),
      switchMap((runs) => (runs ? answer : EMPTY)),
      take(1),
    );
  }

  /**
   * Before a form is sent: shows all that is wrong, waits for running checks and lists, and tells whether all is right.
   * Nothing is told once the customer has left the form.
   */
  check(): Observable<boolean> {
    this.markAllAsTouched();
    this.repeatChecks();
    const fields = fieldsOf(this).filter((field) => field instanceof QorFormControl);
    fields.filter(({ invalid }) => !invalid).forEach(({ dropped }) => dropped.set(null));
    return settled(this).pipe(
      // The customer must see that a choice was dropped while the form waited for its list.
      map((valid) => valid && !fields.some(({ dropped }) => dropped())),
      takeUntil(this.left),
      tap((valid) => valid || this.leadToError()),
    );
  }

  /**
   * Shows what the server says of the fields, by their names, and leads to the first. False where the customer can see
   * none of them.
   */
  refuse(errors: Record<string, ValidationErrors>): boolean {
    const fields = Object.keys(errors).filter((name) => this.get(name)?.enabled);
    fields.forEach((name) => this.mark(this.get(name)!, errors[name]));
    if (fields.length) {
      this.leadToError();
    }
    return fields.length > 0;
  }

  /** Takes over what was stored, or written before: values that belong together. Whoever asks has the answer after it. */
  load(values: Parameters<FormGroup<C>['patchValue']>[0]): void {
    const runs = this.runs.value;
    this.runs.next(false);
    this.isLoading = true;
    this.patchValue(values);
    this.isLoading = false;
    this.runs.next(runs);
  }

  /** Every control takes its value before anybody is told, so that rules see the whole. */
  override patchValue(...[value, options = {}]: Parameters<FormGroup<C>['patchValue']>): void {
    super.patchValue(this.fromStored(value), { onlySelf: true, emitEvent: false });
    if (options.emitEvent !== false) {
      this.tell(value);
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

  /** Leads the customer to the first field that has an error. */
  leadToError(): void {
    this.refusals.update((times) => times + 1);
    childrenOf(this).forEach((child) => child instanceof QorFormGroup && child.leadToError());
  }

  /** What its controls would hold of these values. */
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
    this.refused.add(field);
  }

  /** Looks again at what was refused, or could not be looked at. */
  repeatChecks(): void {
    this.refused.forEach((field) => field.updateValueAndValidity());
    this.refused.clear();
    childrenOf(this).forEach((child) => {
      if (child instanceof QorFormGroup) {
        child.repeatChecks();
      } else if (child instanceof QorFormControl && (child.lacksItems() || isRefusedUnchecked(child))) {
        child.retry();
      }
    });
  }

  private tell(patch: object): void {
    const children = Object.entries(patch).map(([name, part]) => ({ child: this.controls[name], part }));
    for (const { child, part } of children) {
      if (child instanceof QorFormGroup) {
        child.tell(part ?? {});
      } else {
        (child as AbstractControl | undefined)?.updateValueAndValidity({ onlySelf: true });
      }
    }
    this.updateValueAndValidity({ onlySelf: true });
    // Only now do lists that follow other fields know whether they have to change.
    children.forEach(({ child }) => child instanceof QorFormControl && child.dropMissing());
  }

  /** For the first time with all others in their places. */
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
