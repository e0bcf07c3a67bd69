import { OPERATORS, Operators, evaluate, ownProperty, withFallback } from './evaluate';
import { Expression, parse } from './parse';

const FORMULA_OPERATORS: Operators = {
  ...OPERATORS,
  '==': comparison('=='),
  '!=': comparison('!='),
  // The number of a choice may be written as a text.
  '===': comparison('=='),
  '!==': comparison('!='),
  '<': comparison('<'),
  '<=': comparison('<='),
  '>': comparison('>'),
  '>=': comparison('>='),
};

/**
 * Reads a formula of a contract template. `symbols` are the fields that the template has, as `Entity.Field`;
 * throws where the formula names anything else.
 */
export function parseFormula(text: string, symbols: { has(symbol: string): boolean }): Expression {
  const formula = parse(text, symbols);
  const unknown = namesIn(formula).find((name) => !symbols.has(name));
  if (unknown) {
    throw new Error(`Unknown name ${unknown}`);
  }
  return formula;
}

/** The formula's value for what the customer filled in so far; throws where it is broken. */
export function evaluateFormula(formula: Expression, contract: unknown): unknown {
  return evaluate(
    formula,
    (symbol) => {
      const [entity, field] = symbol.split('.');
      return filled(ownProperty(ownProperty(contract, entity), field));
    },
    FORMULA_OPERATORS,
  );
}

/** Whether a field is to be hidden, or required. A broken formula does neither. */
export function isFormulaTrue(formula: Expression, contract: unknown): boolean {
  return withFallback(
    formula,
    () => Boolean(evaluateFormula(formula, contract)),
    false,
    (fault) => console.warn('error evaluating formula', JSON.stringify(formula), fault),
  );
}

function namesIn(expression: Expression): string[] {
  if (expression === null || typeof expression !== 'object') {
    return [];
  }
  const [operator, ...operands] = expression;
  return operator === 'name' ? [operands[0] as string] : operands.flatMap(namesIn);
}

function filled(value: unknown): unknown {
  return value === '' ? null : (value ?? null);
}

/** Throws if the two sides can never be equal, because `!=` would otherwise hide a field for good. */
function comparison(operator: string): Operators[string] {
  return (...sides) => {
    const [left, right] = sides.map(filled);
    if (areNeverEqual(left, right) || areNeverEqual(right, left)) {
      throw new Error('A text is compared with something that is never equal to it');
    }
    return OPERATORS[operator](left, right);
  };
}

function areNeverEqual(text: unknown, other: unknown): boolean {
  return (
    typeof text === 'string' &&
    typeof other !== 'string' &&
    other !== null &&
    (typeof other === 'object' || Number.isNaN(Number(text)))
  );
}
