import { Type, computed, signal, untracked } from '@angular/core';
import { AsyncValidatorFn, FormControl, FormControlOptions, ValidatorFn, Validators } from '@angular/forms';
import { EMPTY, NEVER, Observable, Subject, Subscription, defer, isObservable, of } from 'rxjs';
import type { ErrorMessages } from '../error-messages/error-messages.service';
import { repeatedCalls } from '../http/repeated-calls';
import type { QorListItem } from '../select/list-item';
import type { PartialListItemProvider } from '../select/partial-list-item-provider';
import { ControlChoices } from './control-choices';
import { HeldKind, readStored } from './stored-value';
import { passUnanswered } from './unchecked';

/** A value that stands, one that changes, or what gives either to a control that has its place in the form. */
export type Live<T> = T | Observable<T> | ((control: QorFormControl) => T | Observable<T>);

export function follow<T>(live: Live<T>, control: QorFormControl): Observable<T> {
  return defer(() => {
    const source = typeof live === 'function' ? (live as (control: QorFormControl) => T)(control) : live;
    return isObservable(source) ? (source as Observable<T>) : of(source as T);
  });
}

/**
 * A list, what searches one on the server, one that changes, or what gives any of them to the control. Null says that
 * the next list isn't known yet, undefined that it could not be had so far.
 */
export type OptionSource = Live<readonly QorListItem[] | PartialListItemProvider | null | undefined>;

/** How a control is drawn: by one component to change it, by another, or the same one, to read it. */
export interface ControlRenderConfig<C = unknown> {
  configuration: C;
  controlComponent: Type<unknown>;
  controlReadonlyComponent: Type<unknown>;
  /** The choices of a list. */
  items?: OptionSource;
}

/** While the field is read, while it can be changed, or in both. */
export enum QorControlActionMode {
  None = 0,
  Readonly = 1,
  Edit = 2,
  Both = Readonly | Edit,
}

/** Something that can be done with a field, offered beside it. */
export interface QorControlAction {
  mode: QorControlActionMode;
  icon: string;
  label: string;
  /** Without it the action is always there. */
  isOffered?(control: QorFormControl): boolean;
  action(control: QorFormControl): void;
}

/** A line under a field that can be pressed. */
interface HintAction {
  label?: string | null;
  action(control: QorFormControl, event: Event): void;
}

export type Hint = string | HintAction | null | undefined;

export interface ControlOptions {
  /**
   * The type of the value, because the server also stores numbers as texts. Fields for numbers, days and boxes set it
   * themselves. A select takes the type from its list: it needs `holds` only if other fields read its value before that.
   */
  holds?: HeldKind;
  /** A hidden control is disabled too, unless `disabled` has a rule of its own. */
  hidden?: Live<boolean>;
  disabled?: Live<boolean>;
  /** Without it the control is as its group; false keeps it open in a read-only one. */
  readonly?: Live<boolean>;
  /** For rules that tell nothing from a text: an emptied field holds null, like one that nobody has touched. */
  emptiedIsNull?: boolean;
  /** Marks the field, and refuses it while it is empty. */
  required?: boolean;
  validators?: ValidatorFn | readonly ValidatorFn[] | null;
  asyncValidators?: AsyncValidatorFn | readonly AsyncValidatorFn[] | null;
  /** One validator more: the latest. */
  dynamicValidators?:
    Observable<ValidatorFn | null> | ((control: QorFormControl) => Observable<ValidatorFn | null>) | null;
  /** What the checks read beside the value. They run again each time it tells. */
  revalidateOn?: Live<unknown>;
  /** The control takes `resetValue` whenever it gets hidden. */
  resetOnHide?: boolean;
  resetValue?: unknown;
  /** Texts for this control's errors by their keys, "*" for any other. */
  errorMessages?: ErrorMessages | null;
  hint?: Live<Hint>;
  placeholder?: string;
  /** Offered beside the field. */
  actions?: readonly QorControlAction[];
  floatLabel?: 'auto' | 'always';
  /** Classes for the control's place in the form. */
  controlClass?: string;
  updateOn?: FormControlOptions['updateOn'];
}

const Base = FormControl as unknown as new <T>(value: T, options: FormControlOptions) => FormControl<T>;

/**
 * A control that knows its rules and how it is drawn. It is checked only while the customer can see and change it:
 * else a field could hold the form back and nobody would see why.
 */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- as the framework's own controls
export class QorFormControl<T = any> extends Base<T> {
  readonly hidden = signal(false);
  readonly readonly = computed(() => this.ownReadonly() ?? this.groupReadonly());
  readonly hint = signal<Hint>(null);
  /** Grows with each change, check and touch, silent ones too. */
  private readonly checked = signal(0);
  /** Of the places that show it, the one that the customer was in last. */
  readonly edited = signal<object | null>(null);

  private readonly checks = new Subject<void>();
  private readonly choices = new ControlChoices(
    this,
    defer(() => follow(this.renderer.items ?? EMPTY, this)),
    this.checks,
  );
  readonly items = this.choices.items.asReadonly();
  readonly awaitsItems = this.choices.awaitsItems;
  readonly lacksItems = this.choices.lacksItems;
  readonly provider = this.choices.provider.asReadonly();
  /** The field's message about its list: a choice was dropped, or the list failed. */
  readonly notice = this.choices.notice;
  readonly dropped = this.choices.dropped;

  private readonly ownReadonly = signal<boolean | undefined>(undefined);
  private readonly groupReadonly = signal(false);
  private rules?: Subscription;
  private ruledIn?: unknown;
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
      ...(maxLength ? [Validators.maxLength(maxLength)] : []),
    ]);
    this.setAsyncValidators(listOf(asyncValidators).map(passUnanswered));
    this.events.subscribe(() => this.noteCheck());
  }

  /** Not the same as the option: a rule may ask for the field too. */
  readonly isRequired = computed(() => {
    this.checked();
    return this.hasValidator(Validators.required) || this.hasValidator(Validators.requiredTrue);
  });

  /**
   * The framework reads the validators at each check. They are left out here, and not taken away, because others add and
   * remove some of them while the field is hidden or can only be read.
   */
  override get validator(): ValidatorFn | null {
    const refusal = this.choices?.refusal;
    return this.isChecked ? (refusal ? () => refusal : super.validator) : null;
  }

  override set validator(validator: ValidatorFn | null) {
    super.validator = validator;
  }

  override get asyncValidator(): AsyncValidatorFn | null {
    if (this.isChecked && this.choices?.isUnseen) {
      // The list ends it.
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
    this.noteCheck();
  }

  /** Always told: a check that began in silence, as drawing a field starts one, would else be waited for in vain. */
  override setErrors(errors: Parameters<FormControl['setErrors']>[0]): void {
    super.setErrors(errors);
  }

  /** For what is worked out from the control, as signals and templates do: it follows each change, check and touch. */
  state(): this {
    this.checked();
    return this;
  }

  /** Checks again, and tells of the state that comes of it, not of a new value. */
  revalidate(): void {
    if (this.enabled) {
      this.updateValueAndValidity({ emitEvent: false, onlySelf: true });
      this.setErrors(this.errors);
    }
  }

  /** Asks again for its choices, and checks again what it holds. */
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
      .map((value) => ({ value, label: String(value) })),
  ]);

  /** Drops what its list lacks, unless the field can only be read. */
  dropMissing(): void {
    this.choices.settle();
  }

  setGroupReadonly(readonly: boolean): void {
    this.groupReadonly.set(readonly);
    this.choices.settle();
    this.revalidate();
  }

  /** Lets the rules run, once the control stands in its group. In another group they begin anew. */
  start(): void {
    if (this.rules && this.ruledIn === this.parent) {
      return;
    }
    this.stop();
    this.ruledIn = this.parent;
    const { hidden, disabled, dynamicValidators, hint, readonly, revalidateOn } = this.options;
    this.rules = new Subscription();
    this.rule(hidden, (isHidden) => this.hide(isHidden));
    this.rule(disabled, (isDisabled) => this.switchOff(isDisabled));
    this.rule(readonly, (isReadonly) => {
      this.ownReadonly.set(isReadonly);
      this.choices.settle();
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
    // Nothing is set yet when the framework checks a control that is being made.
    return !this.hidden?.() && !this.readonly?.();
  }

  private rule<R>(live: Live<R> | null | undefined, apply: (value: R) => void): void {
    if (live !== undefined && live !== null) {
      this.rules?.add(follow(live, this).subscribe(apply));
    }
  }

  private hide(isHidden: boolean): void {
    if (isHidden === this.hidden()) {
      return;
    }
    if (!isHidden) {
      // Whoever tried to send the form meanwhile did not see it.
      this.markAsUntouched();
    }
    this.hidden.set(isHidden);
    const { disabled, resetOnHide, resetValue = null } = this.options;
    if (isHidden && resetOnHide) {
      this.reset(resetValue as T);
    }
    if (disabled === undefined) {
      this.switchOff(isHidden);
    }
    this.choices.settle();
    this.revalidate();
  }

  /** Each switch tells the group of a new value, and with it every rule: only a real one may. */
  private switchOff(disabled: boolean): void {
    if (disabled && this.enabled) {
      this.disable();
    } else if (!disabled && this.disabled) {
      this.enable();
      this.choices.settle();
    }
  }

  private setDynamicValidator(validator: ValidatorFn | null): void {
    if (this.dynamicValidator) {
      this.removeValidators(this.dynamicValidator);
      this.dynamicValidator = undefined;
    }
    // One that the control has of its own stays when the rule takes it back.
    if (validator && !this.hasValidator(validator)) {
      this.dynamicValidator = validator;
      this.addValidators(validator);
    }
    this.revalidate();
  }

  private noteCheck(): void {
    // Also from the middle of a drawing, where the framework checks new fields.
    untracked(() => {
      this.checked?.update((checks) => checks + 1);
      this.checks?.next();
    });
  }
}

function listOf<V>(validators: V | readonly V[] | null | undefined): V[] {
  return [validators ?? []].flat() as V[];
}
