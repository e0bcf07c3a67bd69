/**
 * An expression as plain data, which a store can keep: a literal, or an operator followed by its operands.
 * `value + 1` is `['+', ['name', 'value'], 1]`.
 */
export type Expression = string | number | boolean | null | readonly Expression[];

/**
 * Limits the source of an expression and also the texts joined while evaluating it. Exactly 10,000
 * characters still pass.
 */
export const LONGEST_TEXT = 10_000;

/**
 * The final `\S` turns any other character into a token of its own, so the grammar refuses it
 * instead of skipping it. Only white space is dropped.
 */
const TOKEN =
  /\d+(?:\.\d+)?(?:[eE][+-]?\d+)?|'(?:[^'\\]|\\.)*'|"(?:[^"\\]|\\.)*"|[\p{ID_Start}$_][\p{ID_Continue}$]*|[=!]==?|[<>]=|&&|\|\||\S/gsu;
const NAME = /^[\p{ID_Start}$_]/u;
const CONSTANT = /^(true|false|null)$/;

/** Operators between two operands, the loosest first. */
const LEVELS = ['||', '&&', '== != === !==', '< <= > >=', '+ -', '* / %'].map((level) => level.split(' '));

/** Reads one expression, or throws. `dottedNames` are read as one name: `Entity.Field`. */
export function parse(text: string, dottedNames: { has(name: string): boolean }): Expression {
  if (text.length > LONGEST_TEXT) {
    throw new Error('The expression is too long');
  }
  const tokens = text.match(TOKEN) ?? [];
  let position = 0;

  function skip(token: string): boolean {
    const found = tokens[position] === token;
    position += Number(found);
    return found;
  }

  function expect(found: boolean): void {
    if (!found) {
      throw new Error(`Unexpected ${tokens[position] ?? 'end'}`);
    }
  }

  function conditional(): Expression {
    const condition = binary(0);
    if (!skip('?')) {
      return condition;
    }
    const chosen = conditional();
    expect(skip(':'));
    // The last branch is a whole conditional again, so `a?b:c?d:e` groups as `a?b:(c?d:e)`.
    return ['?', condition, chosen, conditional()];
  }

  function binary(level: number): Expression {
    if (level === LEVELS.length) {
      return prefixed();
    }
    let left = binary(level + 1);
    while (LEVELS[level].includes(tokens[position])) {
      // What was read so far becomes the left operand, so equal levels group from the left:
      // `1+2*3-4-5` is ((1+6)-4)-5 = -2.
      left = [tokens[position++], left, binary(level + 1)];
    }
    return left;
  }

  function prefixed(): Expression {
    if (skip('!')) {
      return ['?', prefixed(), false, true];
    }
    if (skip('-')) {
      // Signs become multiplications, which need no operators of their own and turn texts into
      // numbers: with N '10', `+formValue.N+1` is 11.
      return ['*', prefixed(), -1];
    }
    return skip('+') ? ['*', prefixed(), 1] : withMembers();
  }

  function withMembers(): Expression {
    let whole = single();
    for (;;) {
      if (skip('.')) {
        whole = ['.', whole, name()];
      } else if (skip('[')) {
        whole = ['.', whole, conditional()];
        expect(skip(']'));
      } else {
        return whole;
      }
    }
  }

  function single(): Expression {
    if (skip('(')) {
      const inner = conditional();
      expect(skip(')'));
      return inner;
    }
    const token = tokens[position] ?? '';
    // An unclosed quote is a token of one character, so it fails this test and `name` throws.
    const isText = /^['"]./s.test(token);
    if (isText || /^\d/.test(token)) {
      position++;
      return isText ? token.slice(1, -1).replace(/\\(.)/gs, '$1') : Number(token);
    }
    const first = name();
    // Joins the name just read with the next two tokens, such as `EE`, `.` and `Pdr`. If the
    // result isn't a known dotted name, the dot is left to `withMembers`.
    const dotted = tokens.slice(position - 1, position + 2).join('');
    if (dottedNames.has(dotted)) {
      position += 2;
      return ['name', dotted];
    }
    return CONSTANT.test(first) ? JSON.parse(first) : ['name', first];
  }

  function name(): string {
    expect(NAME.test(tokens[position] ?? ''));
    return tokens[position++];
  }

  const expression = conditional();
  // Leftover tokens are an error; this is what refuses `value;value` and the call `alert(1)`.
  expect(position === tokens.length);
  return expression;
}
