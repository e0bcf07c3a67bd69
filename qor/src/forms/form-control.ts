import { Type, computed, signal, untracked } from '@angular/core';
import {
  AsyncValidatorFn,
  FormControl,
  FormControlOptions,
  ValidationErrors,
  ValidatorFn,
  Validators,
} from '@angular/forms';
import {
  EMPTY,
  NEVER,
  Observable,
  Subject,
  Subscription,
  defer,
  isObservable,
  map,
  of,
  startWith,
  switchMap,
} from 'rxjs';
import type { ErrorMessages } from '../error-messages/error-messages.service';
import { repeatedCalls } from '../http/repeated-calls';
import type { QorListItem } from '../select/list-item';
import type { PartialListItemProvider } from '../select/partial-list-item-provider';
import { ControlChoices } from './control-choices';
import { HeldKind, readStored } from './stored-value';
import { REFUSED_UNCHECKED, passUnanswered } from './unchecked';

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
  /** Empties the control when new choices lack what it holds. */
  dropMissing?: boolean;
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

/**
 * Whether a control is hidden. Null says that it isn't known yet, and an error, such as `REFUSED_UNCHECKED`, that it
 * can't be: the control isn't drawn then, keeps what it holds, and holds the form back.
 */
export type Hiding = boolean | ValidationErrors | null;

export interface ControlOptions {
  /** What it is to hold of what the server has stored. Fields for numbers, days and boxes say it by themselves. */
  holds?: HeldKind;
  /**
   * What is hidden is disabled too, unless `disabled` says when it is. As with choices, undefined says that what the rule
   * reads could not be had so far.
   */
  hidden?: Live<Hiding | undefined>;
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

/** Who asks again waits once more. */
const lackUntilRepeated$: Observable<Hiding> = repeatedCalls.pipe(
  map(() => null),
  startWith(REFUSED_UNCHECKED),
);

const Base = FormControl as unknown as new <T>(value: T, options: FormControlOptions) => FormControl<T>;

/**
 * A control that knows its rules and how it is drawn. It is checked only while the customer can see and change it:
 * else a field could hold the form back and nobody would see why.
 */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- as the framework's own controls
export class QorFormControl<T = any> extends Base<T> {
  readonly hiding = signal<Hiding>(false);
  readonly hidden = computed(() => this.hiding() !== false);
  readonly readonly = computed(() => this.ownReadonly() ?? this.groupReadonly());
  readonly hint = signal<Hint>(null);
  /** Grows with each change, check and touch, silent ones too. */
  private readonly checked = signal(0);
  /** Of the places that show it, the one that the customer was in last. */
  readonly edited = signal<object | null>(null);

  private readonly checks = new Subject<void>();
  private readonly retries = new Subject<void>();
  private readonly choices = new ControlChoices(
    this,
    defer(() => follow(this.renderer.items ?? EMPTY, this)),
    this.checks,
  );
  readonly items = this.choices.items.asReadonly();
  readonly awaitsItems = this.choices.awaitsItems.asReadonly();
  readonly lacksItems = this.choices.lacksItems.asReadonly();
  readonly provider = this.choices.provider.asReadonly();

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

  override get validator(): ValidatorFn | null {
    if (this.isInDoubt) {
      return () => this.hiding() as ValidationErrors | null;
    }
    return this.isChecked ? (this.choices?.refusal ?? super.validator) : null;
  }

  override set validator(validator: ValidatorFn | null) {
    super.validator = validator;
  }

  override get asyncValidator(): AsyncValidatorFn | null {
    if (this.isInDoubt || (this.isChecked && this.choices?.isUnseen)) {
      // The rule's answer ends it, or the list.
      return () => NEVER;
    }
    return this.isChecked ? super.asyncValidator : null;
  }

  override set asyncValidator(validator: AsyncValidatorFn | null) {
    super.asyncValidator = validator;
  }

  override setValue(value: T, options?: Parameters<FormControl<T>['setValue']>[1]): void {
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

  /** Asks again whether it is hidden, and for its choices, and checks again what it holds. */
  retry(): void {
    this.retries.next();
    repeatedCalls.next();
    this.revalidate();
  }

  fromStored(stored: unknown): unknown {
    return readStored(stored, this.options.holds);
  }

  /** Of what it holds, that which its choices are known to lack. */
  missing(): unknown[] {
    return this.choices.missing();
  }

  /** What its choices lack, as it was stored. */
  readonly gone = computed(() =>
    this.state()
      .missing()
      .map((value): QorListItem => ({ value, label: String(value) })),
  );

  /** What its field offers. Where nobody can choose again, what is gone is still sent, and stands there. */
  readonly offered = computed(() =>
    this.state().disabled ? [...this.items(), ...this.gone()] : this.items(),
  );

  /** Of several choices those that are left stand, once the customer has seen which they are. */
  keepOffered(): void {
    const missing = this.missing();
    if (Array.isArray(this.value) && missing.length) {
      this.setValue(this.value.filter((one) => !missing.includes(one)) as T);
      this.markAsDirty();
    }
  }

  /** For a value that has not come from the customer's hand. */
  dropMissing(): void {
    this.choices.dropMissing();
  }

  setGroupReadonly(readonly: boolean): void {
    this.groupReadonly.set(readonly);
    this.choices.dropMissing();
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
    const hiding$ = this.retries.pipe(
      startWith(null),
      switchMap(() => follow(hidden ?? false, this)),
      switchMap((hiding) => (hiding === undefined ? lackUntilRepeated$ : of(hiding))),
    );
    this.rule(hiding$, (hiding) => this.hide(hiding));
    this.rule(disabled, (isDisabled) => this.switchOff(isDisabled));
    this.rule(readonly, (isReadonly) => {
      this.ownReadonly.set(isReadonly);
      this.choices.dropMissing();
      this.revalidate();
    });
    this.rule(hint, (text) => this.hint.set(text));
    this.rule(dynamicValidators, (validator) => this.setDynamicValidator(validator));
    this.rule(revalidateOn, () => this.revalidate());
    // What can only be read keeps what its list lacks.
    this.rules.add(this.choices.follow().subscribe());
  }

  stop(): void {
    this.rules?.unsubscribe();
    this.rules = undefined;
  }

  /** Nobody knows whether the customer has to fill it in. */
  private get isInDoubt(): boolean {
    return typeof this.hiding?.() === 'object' && !this.readonly();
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

  private hide(hiding: Hiding): void {
    if (hiding === this.hiding()) {
      return;
    }
    if (this.hiding() === true) {
      // Whoever tried to send the form meanwhile did not see it.
      this.markAsUntouched();
    }
    this.hiding.set(hiding);
    const isHidden = hiding === true;
    const { disabled, resetOnHide, resetValue = null } = this.options;
    if (isHidden && resetOnHide) {
      this.reset(resetValue as T);
    }
    if (disabled === undefined) {
      this.switchOff(isHidden);
    }
    this.choices.dropMissing();
    this.revalidate();
  }

  /** Each switch tells the group of a new value, and with it every rule: only a real one may. */
  private switchOff(disabled: boolean): void {
    if (disabled && this.enabled) {
      this.disable();
    } else if (!disabled && this.disabled) {
      this.enable();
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
