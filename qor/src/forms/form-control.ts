import { Type, computed, signal, untracked } from '@angular/core';
import { AsyncValidatorFn, FormControl, FormControlOptions, ValidatorFn, Validators } from '@angular/forms';
import { EMPTY, NEVER, Observable, Subject, Subscription, defer, isObservable, of } from 'rxjs';
import type { ErrorMessages } from '../error-messages/error-messages.service';
import { repeatedCalls } from '../http/repeated-calls';
import { QorListItem, choiceKey } from '../select/list-item';
import type { PartialListItemProvider } from '../select/partial-list-item-provider';
import { ControlChoices } from './control-choices';
import { HeldKind, readStored } from './stored-value';
import { acceptIfCheckFails } from './unchecked';

/**
 * A value, a stream of values, or a function of the control that returns either. The function is called once the
 * control is in its group.
 */
export type ValueSource<T> = T | Observable<T> | ((control: QorFormControl) => T | Observable<T>);

export function follow<T>(source: ValueSource<T>, control: QorFormControl): Observable<T> {
  return defer(() => {
    const value = typeof source === 'function' ? (source as (control: QorFormControl) => T)(control) : source;
    return isObservable(value) ? (value as Observable<T>) : of(value as T);
  });
}

/**
 * The choices of a control: a list, or a provider that searches them on the server. Null means that the list is
 * loading, undefined that it has failed.
 */
export type OptionSource = ValueSource<readonly QorListItem[] | PartialListItemProvider | null | undefined>;

/** The components that draw a control for editing and for reading. They may be the same. */
export interface ControlRenderConfig<C = unknown> {
  configuration: C;
  controlComponent: Type<unknown>;
  controlReadonlyComponent: Type<unknown>;
  items?: OptionSource;
}

/** When an action is offered: while the field is read-only, while it is editable, or always. */
export enum QorControlActionMode {
  None = 0,
  Readonly = 1,
  Edit = 2,
  Both = Readonly | Edit,
}

/** A button beside a field. */
export interface QorControlAction {
  mode: QorControlActionMode;
  icon: string;
  label: string;
  /** By default the action is always offered. */
  isOffered?(control: QorFormControl): boolean;
  action(control: QorFormControl): void;
}

/** A hint that is a button. */
export interface HintAction {
  label?: string | null;
  action(control: QorFormControl, event: Event): void;
}

export type Hint = string | HintAction | null | undefined;

export interface ControlOptions {
  /**
   * The type of the value. The server also stores numbers as texts. Fields for numbers, days and boxes set their type
   * themselves, and a select takes it from its list. Set it for a select only if the value must have this type before the
   * list is there.
   */
  holds?: HeldKind;
  /** A hidden control is disabled too, unless `disabled` is set. */
  hidden?: ValueSource<boolean>;
  disabled?: ValueSource<boolean>;
  /** By default a control is read-only if its group is. False keeps it editable in a read-only group. */
  readonly?: ValueSource<boolean>;
  /** An emptied field gets null instead of "", because rules of the server compare with null. */
  emptiedIsNull?: boolean;
  /** Marks the field as required. It is invalid while it is empty. */
  required?: boolean;
  validators?: ValidatorFn | readonly ValidatorFn[] | null;
  asyncValidators?: AsyncValidatorFn | readonly AsyncValidatorFn[] | null;
  /** A further validator. Each new one replaces the last. */
  dynamicValidators?:
    Observable<ValidatorFn | null> | ((control: QorFormControl) => Observable<ValidatorFn | null>) | null;
  /** The validators run again each time this emits. */
  revalidateOn?: ValueSource<unknown>;
  /** The control takes `resetValue` whenever it gets hidden. */
  resetOnHide?: boolean;
  resetValue?: unknown;
  /** Texts for this control's errors by their keys, "*" for any other. */
  errorMessages?: ErrorMessages | null;
  hint?: ValueSource<Hint>;
  placeholder?: string;
  actions?: readonly QorControlAction[];
  floatLabel?: 'auto' | 'always';
  /** CSS classes for the control's cell in the layout. */
  controlClass?: string;
  updateOn?: FormControlOptions['updateOn'];
}

const Base = FormControl as unknown as new <T>(value: T, options: FormControlOptions) => FormControl<T>;

/**
 * A control with its rules and the components that draw it. It is checked only while the customer can see and change
 * it, because an error in a hidden field would block the form without a visible reason.
 */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- as the framework's own controls
export class QorFormControl<T = any> extends Base<T> {
  readonly hidden = signal(false);
  readonly readonly = computed(() => this.ownReadonly() ?? this.groupReadonly());
  readonly hint = signal<Hint>(null);
  /** Counts changes, checks and touches, also those without events. */
  private readonly checked = signal(0);
  /** The component in which the customer has edited the control last. A form may show a control in two places. */
  readonly edited = signal<object | null>(null);

  private readonly checks = new Subject<void>();
  private readonly choices = new ControlChoices(
    this,
    defer(() => follow(this.renderer.items ?? EMPTY, this)),
    this.checks,
  );
  readonly items = this.choices.items.asReadonly();
  readonly isListPending = this.choices.isListPending;
  readonly hasListFailed = this.choices.hasListFailed;
  readonly provider = this.choices.provider.asReadonly();
  /** The field's message about its list: a choice was dropped, or the list failed. */
  readonly notice = this.choices.notice;
  readonly dropped = this.choices.dropped;

  private readonly ownReadonly = signal<boolean | undefined>(undefined);
  private readonly groupReadonly = signal(false);
  private rules?: Subscription;
  private rulesParent?: unknown;
  private drawings = 0;
  private dynamicValidator?: ValidatorFn;

  constructor(
    value: T,
    readonly label: string,
    readonly renderer: ControlRenderConfig,
    readonly options: ControlOptions = {},
  ) {
    super(readStored(value, options.holds) as T, { updateOn: options.updateOn });
    const { validators, asyncValidators, required } = options;
    const { maxLength } = (renderer.configuration ?? {}) as { maxLength?: number };
    this.setValidators([
      ...listOf(validators),
      ...(required ? [Validators.required] : []),
      // A longer text that the customer hasn't typed is accepted.
      ...(maxLength ? [() => (this.dirty ? Validators.maxLength(maxLength)(this) : null)] : []),
    ]);
    this.setAsyncValidators(listOf(asyncValidators).map(acceptIfCheckFails));
    this.events.subscribe(() => this.countCheck());
  }

  /** True also while `dynamicValidators` make the field required. */
  readonly isRequired = computed(() => {
    this.checked();
    return this.hasValidator(Validators.required) || this.hasValidator(Validators.requiredTrue);
  });

  /**
   * Null while the customer can't see or change the field. The framework reads this at each check. The validators
   * themselves stay set, because other code adds and removes some of them meanwhile. An optional choice without
   * validators stays valid when its list fails, because the customer can't empty the field without the list.
   */
  override get validator(): ValidatorFn | null {
    const validator = super.validator;
    const refusal = validator && this.choices?.refusal;
    return this.isChecked ? (refusal ? () => refusal : validator) : null;
  }

  override set validator(validator: ValidatorFn | null) {
    super.validator = validator;
  }

  override get asyncValidator(): AsyncValidatorFn | null {
    if (this.isChecked && this.choices?.isTextPending) {
      // The check runs again when the list comes.
      return () => NEVER;
    }
    return this.isChecked ? super.asyncValidator : null;
  }

  override set asyncValidator(validator: AsyncValidatorFn | null) {
    super.asyncValidator = validator;
  }

  override setValue(value: T, options?: Parameters<FormControl<T>['setValue']>[1]): void {
    untracked(() => this.dropped.set(null));
    super.setValue(value === '' && this.options.emptiedIsNull ? (null as T) : value, options);
  }

  override updateValueAndValidity(options?: Parameters<FormControl['updateValueAndValidity']>[0]): void {
    super.updateValueAndValidity(options);
    this.countCheck();
  }

  /**
   * Ignores the options, so that each check ends with an event. Otherwise a form would wait for ever for a check that
   * began without events, as when a field is drawn.
   */
  override setErrors(errors: Parameters<FormControl['setErrors']>[0]): void {
    super.setErrors(errors);
  }

  /** The control itself, for computed signals and templates: they are updated after each change, check and touch. */
  state(): this {
    this.checked();
    return this;
  }

  /** Runs the validators again. Emits a change of the status, but none of the value. */
  revalidate(): void {
    if (this.enabled) {
      this.updateValueAndValidity({ emitEvent: false });
      this.setErrors(this.errors);
    }
  }

  /** Loads choices again that have failed, and runs the validators. */
  retry(): void {
    repeatedCalls.next();
    this.revalidate();
  }

  fromStored(stored: unknown): unknown {
    return readStored(stored, this.options.holds);
  }

  /** The values of this control that its list lacks. */
  missing(): unknown[] {
    return this.choices.missing();
  }

  /** The choices in the field: the list, and stored values that the list lacks, because they are sent too. */
  readonly offered = computed((): readonly QorListItem[] => [
    ...this.items(),
    ...this.state()
      .missing()
      .map((value) => ({ value, label: String(choiceKey(value)) })),
  ]);

  /** Drops values that the list lacks, if the field is editable. */
  dropMissing(): void {
    this.choices.adjustValue();
  }

  setGroupReadonly(readonly: boolean): void {
    this.groupReadonly.set(readonly);
    this.choices.adjustValue();
    this.revalidate();
  }

  /** Called by each component that draws the control in a plain group. The rules run until the last calls `close`. */
  open(): void {
    this.drawings++;
    this.start();
  }

  close(): void {
    this.drawings--;
    if (!this.drawings) {
      this.stop();
    }
  }

  /** Starts the rules, once the control is in its group. In another group they start again. */
  start(): void {
    if (this.rules && this.rulesParent === this.parent) {
      return;
    }
    this.stop();
    this.rulesParent = this.parent;
    const { hidden, disabled, dynamicValidators, hint, readonly, revalidateOn } = this.options;
    this.rules = new Subscription();
    this.rule(hidden, (isHidden) => this.hide(isHidden));
    this.rule(disabled, (isDisabled) => this.setDisabled(isDisabled));
    this.rule(readonly, (isReadonly) => {
      this.ownReadonly.set(isReadonly);
      this.choices.adjustValue();
      this.revalidate();
    });
    this.rule(hint, (text) => this.hint.set(text));
    this.rule(dynamicValidators, (validator) => this.setDynamicValidator(validator));
    this.rule(revalidateOn, () => this.revalidate());
    this.rules.add(this.choices.follow().subscribe());
  }

  stop(): void {
    this.rules?.unsubscribe();
    this.rules = undefined;
  }

  private get isChecked(): boolean {
    // The framework already checks the control in its constructor, where these signals don't exist yet.
    return !this.hidden?.() && !this.readonly?.();
  }

  private rule<R>(source: ValueSource<R> | null | undefined, apply: (value: R) => void): void {
    if (source !== undefined && source !== null) {
      this.rules?.add(follow(source, this).subscribe(apply));
    }
  }

  private hide(isHidden: boolean): void {
    if (isHidden === this.hidden()) {
      return;
    }
    if (!isHidden) {
      // The customer may have tried to send the form while this field was hidden.
      this.markAsUntouched();
    }
    this.hidden.set(isHidden);
    const { disabled, resetOnHide, resetValue = null } = this.options;
    if (isHidden && resetOnHide) {
      this.reset(resetValue as T);
    }
    if (disabled === undefined) {
      this.setDisabled(isHidden);
    }
    this.choices.adjustValue();
    this.revalidate();
  }

  /** Does nothing if the state is the same, because each switch emits a new value of the group and runs all rules. */
  private setDisabled(disabled: boolean): void {
    if (disabled && this.enabled) {
      this.disable();
    } else if (!disabled && this.disabled) {
      this.enable();
      this.choices.adjustValue();
    }
  }

  private setDynamicValidator(validator: ValidatorFn | null): void {
    if (this.dynamicValidator) {
      this.removeValidators(this.dynamicValidator);
      this.dynamicValidator = undefined;
    }
    // A validator that the control has anyway must stay when the rule ends.
    if (validator && !this.hasValidator(validator)) {
      this.dynamicValidator = validator;
      this.addValidators(validator);
    }
    this.revalidate();
  }

  private countCheck(): void {
    // The framework also checks new fields while it draws them, where signals can only be written untracked.
    untracked(() => {
      this.checked?.update((checks) => checks + 1);
      this.checks?.next();
    });
  }
}

function listOf<V>(validators: V | readonly V[] | null | undefined): V[] {
  return [validators ?? []].flat() as V[];
}
