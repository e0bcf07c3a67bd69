import { evaluate, ownProperty } from './evaluate';
import { Expression, parse } from './parse';

/** What the expressions of a request's field can read. */
interface FieldNames {
  value: unknown;
  /** The values of all fields of its group. */
  formValue: unknown;
  /** The request's state: 0 or nothing while it is new. */
  idStatoReclamo: number | undefined;
}

const SAME_AS_VALUE = 'control.value';
const DOTTED_NAMES = new Set([SAME_AS_VALUE]);

export function parseFieldExpression(text: string): Expression {
  return parse(text, DOTTED_NAMES);
}

/** The expression's value; throws where it is broken. */
export function evaluateFieldExpression(expression: Expression, field: FieldNames): unknown {
  const names = { ...field, [SAME_AS_VALUE]: field.value };
  return evaluate(expression, (name) => {
    if (!Object.hasOwn(names, name)) {
      throw new Error(`Unknown name ${name}`);
    }
    return ownProperty(names, name);
  });
}
