import { AbstractControl } from '@angular/forms';
import { withFallback } from '../expressions/evaluate';
import { evaluateFieldExpression, parseFieldExpression } from '../expressions/field-expression';
import { Expression } from '../expressions/parse';

/** How a field of a request behaves, as the server says it: a hint, and expressions over the field's group. */
export interface CustomLayout {
  hint?: string | null;
  hiddenFn?: string | null;
  requiredFn?: string | null;
  minFn?: string | null;
  maxFn?: string | null;
  valueFn?: string | null;
  validatorFn?: string | null;
}

/** The request that a field belongs to. */
export interface RequestState {
  idstatoReclamo?: number | null;
}

export type Bound = number | string | Date;

type Rule = Exclude<keyof CustomLayout, 'hint'>;

/** The names of the rules in the log. */
const LOGGED_NAMES: Record<Rule, string> = {
  hiddenFn: 'isHiddenFn',
  requiredFn: 'isRequiredFn',
  minFn: 'minFn',
  maxFn: 'maxFn',
  valueFn: 'valueFn',
  validatorFn: 'validatorFn',
};

export function readCustomLayout(
  text: string | null | undefined,
  warn: (...items: unknown[]) => void = () => {},
): CustomLayout {
  if (!text) {
    warn('customLayout is null or undefined');
    return {};
  }
  try {
    return Object(JSON.parse(text));
  } catch (fault) {
    warn('error executing getCustomLayout', fault);
    return {};
  }
}

/**
 * Evaluates the rules of a field at each call. An unreadable rule counts as missing, and so does any rule of a control
 * without a group: the field is then shown, not required and valid. A rule that fails for the current values counts as
 * missing too, except `validatorFn`: "value.length === 16" must refuse an empty field.
 */
export class FieldRules {
  readonly hint: string | null;
  private readonly expressions = new Map<Rule, Expression>();

  constructor(
    private readonly layout: CustomLayout,
    private readonly request: RequestState | null | undefined,
  ) {
    this.hint = layout.hint || null;
    (Object.keys(LOGGED_NAMES) as Rule[]).forEach((rule) => this.parse(rule));
  }

  /** True for a broken rule too. */
  has(rule: Rule): boolean {
    return Boolean(this.layout[rule]);
  }

  isHidden(control: AbstractControl): boolean {
    return Boolean(this.evaluate('hiddenFn', control));
  }

  isRequired(control: AbstractControl): boolean {
    return Boolean(this.evaluate('requiredFn', control));
  }

  isValid(control: AbstractControl): boolean {
    return Boolean(this.evaluate('validatorFn', control, true, false));
  }

  /** Null where there is no bound. */
  bound(rule: 'minFn' | 'maxFn', control: AbstractControl): Bound | null {
    const bound = this.evaluate(rule, control) as Bound | null | undefined;
    return bound === '' ? null : (bound ?? null);
  }

  /** Undefined where the rule has no value to give. */
  value(control: AbstractControl): unknown {
    const value = this.evaluate('valueFn', control);
    return typeof value === 'number' && !Number.isFinite(value) ? undefined : value;
  }

  private parse(rule: Rule): void {
    const text = this.layout[rule];
    if (!text) {
      return;
    }
    try {
      this.expressions.set(rule, parseFieldExpression(text));
    } catch (fault) {
      console.error('error creating customFn', LOGGED_NAMES[rule], text, fault);
    }
  }

  private evaluate(rule: Rule, control: AbstractControl, without?: unknown, failed = without): unknown {
    const expression = this.expressions.get(rule);
    const { value, parent } = control;
    if (expression === undefined || !parent) {
      return without;
    }
    const idStatoReclamo = this.request?.idstatoReclamo ?? undefined;
    return withFallback(
      expression,
      () => evaluateFieldExpression(expression, { value, formValue: parent.getRawValue(), idStatoReclamo }),
      failed,
      (fault) => console.error('error executing customFn', LOGGED_NAMES[rule], this.layout[rule], fault),
    );
  }
}
