/*
 * Computes the value of a parsed expression by walking its nested arrays. Literals stand for
 * themselves, names go to the caller's `read`, and conditionals and logical operators evaluate
 * just the operands they need. The other operators come from a table that a caller can replace, as
 * formula.ts does for its comparisons. Faults are thrown, and `withFallback` turns them into a
 * default value.
 */
import { Expression, LONGEST_TEXT } from './parse';

export type Operators = Record<string, (left: unknown, right: unknown) => unknown>;

/** As in JavaScript, but only own members are read, and objects never turn into texts. */
export const OPERATORS: Operators = {
  '.': (target, key) => {
    // A missing member gives undefined, but reading on from it throws: with no X, `formValue.X` is
    // undefined and `formValue.X.length` a fault.
    if (target === null || target === undefined) {
      throw new Error(`${target} has no ${key}`);
    }
    return ownProperty(target, key);
  },
  '==': (left, right) => (isObject(left) || isObject(right) ? left === right : left == right),
  '!=': (left, right) => !OPERATORS['=='](left, right),
  '===': (left, right) => left === right,
  '!==': (left, right) => left !== right,
  '<': comparison((left, right) => left < right),
  '<=': comparison((left, right) => left <= right),
  '>': comparison((left, right) => left > right),
  '>=': comparison((left, right) => left >= right),
  '+': (left, right) =>
    typeof left === 'string' || typeof right === 'string'
      ? joined(left, right)
      : toNumber(left) + toNumber(right),
  '-': (left, right) => toNumber(left) - toNumber(right),
  '*': (left, right) => toNumber(left) * toNumber(right),
  '/': (left, right) => toNumber(left) / toNumber(right),
  '%': (left, right) => toNumber(left) % toNumber(right),
};

/** The expression's value. Throws where it is broken, and where `read` doesn't know a name. */
export function evaluate(
  expression: Expression,
  read: (name: string) => unknown,
  operators = OPERATORS,
): unknown {
  if (expression === null || typeof expression !== 'object') {
    return expression;
  }
  const [operator, ...operands] = expression;
  const operand = (index: number) => evaluate(operands[index], read, operators);
  switch (operator) {
    case 'name':
      return read(operands[0] as string);
    case '?':
      // The condition picks the index, so the other branch is never evaluated and its faults stay
      // silent.
      return operand(operand(0) ? 1 : 2);
    case '&&':
      return operand(0) && operand(1);
    case '||':
      return operand(0) || operand(1);
    default:
      return operators[operator as string](operand(0), operand(1));
  }
}

const reported = new WeakSet<object>();

/** What `run` gives, or `otherwise` where the expression is broken. Only its first fault is reported. */
export function withFallback<T>(
  expression: Expression,
  run: () => T,
  otherwise: T,
  report: (fault: unknown) => void,
): T {
  try {
    return run();
  } catch (fault) {
    // Faults are remembered by object identity, so the same text parsed again reports again.
    // `Object` keeps an array as it is and wraps a literal, which a WeakSet would refuse.
    if (!reported.has(Object(expression))) {
      reported.add(Object(expression));
      report(fault);
    }
    return otherwise;
  }
}

export function ownProperty(target: unknown, key: unknown): unknown {
  // Boxing lets texts be read too: 'Roma' owns `0` and `length`, while the inherited `constructor`
  // gives undefined.
  return Object.hasOwn(Object(target), key as string)
    ? (target as Record<string, unknown>)[key as string]
    : undefined;
}

function isObject(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}

function toNumber(value: unknown): number {
  // A Date counts as its milliseconds and null as 0. Other objects become NaN, which makes every
  // ordering test false.
  return isObject(value) && !(value instanceof Date) ? NaN : Number(value);
}

function comparison(
  test: (left: string | number, right: string | number) => boolean,
): (left: unknown, right: unknown) => boolean {
  // Two texts compare by characters, so '10' < '9' is true, but '10' > 9 compares numbers.
  return (left, right) =>
    typeof left === 'string' && typeof right === 'string'
      ? test(left, right)
      : test(toNumber(left), toNumber(right));
}

/** Customers may read the text, so an empty field adds nothing to it, and "undefined" is never part of it. */
function joined(...parts: unknown[]): string {
  if (parts.some((part) => part === undefined || isObject(part))) {
    throw new Error('Only texts, numbers and booleans can be joined');
  }
  const text = parts.map((part) => part ?? '').join('');
  if (text.length > LONGEST_TEXT) {
    throw new Error('The text is too long');
  }
  return text;
}
