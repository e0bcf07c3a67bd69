import { hexBitmask } from '@vesk-common/tags/hex';
import { toDateTimeString } from '@vesk-common/text/server-dates';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';

/** The dotted paths of each column, action or field: of its value, and of a state's code. */
type SourceMap = Record<string, { prop?: string; state?: { code: string } }>;

/** The requested fields in the order of their first appearance, each with the fields below it. */
type Selection = Map<string, Selection>;

/** The paths that a table shows: those of its columns, then those of its actions. */
export function prepareParamsFromTable(
  table: { columns?: { fieldRef: string }[]; actions?: { actionRef: string }[] },
  columnMap?: SourceMap,
  actionMap?: SourceMap,
): string[] {
  return distinctPaths([
    ...(table.columns ?? []).map(({ fieldRef }) => columnMap?.[fieldRef]),
    ...(table.actions ?? []).map(({ actionRef }) => actionMap?.[actionRef]),
  ]);
}

export function prepareParamsFromDetail(
  detail: { fields?: { fieldRef: string }[] },
  fieldMap?: SourceMap,
): string[] {
  return distinctPaths((detail.fields ?? []).map(({ fieldRef }) => fieldMap?.[fieldRef]));
}

/** The selection set of a query, without its outer braces: "a.b" and "a.c" ask for a { b c }. */
export function prepareGraphQLQuery(paths: readonly string[]): string {
  const root: Selection = new Map();
  for (const path of paths) {
    path.split('.').reduce((level, name) => {
      const below = level.get(name) ?? new Map();
      level.set(name, below);
      return below;
    }, root);
  }
  return toSelectionText(root);
}

/** The tags that a record must carry and those that it must not, as list queries take them. */
export function createStickersQueryParam(selection?: StickersSelection | null): string {
  return [selection?.stickersIncluded, selection?.stickersExcluded]
    .map((masks) => hexBitmask(masks ?? []))
    .join('|');
}

/** An argument whose value stands between quotes, numbers and dates included. */
export function graphqlutils_prepareArg(name: string, value: string | number | Date): string {
  const text = value instanceof Date ? toDateTimeString(value, true) : String(value);
  return `${name}: ${JSON.stringify(text)}`;
}

/** A list argument, with texts between quotes and numbers bare; nothing for an empty list. */
export function graphqlutils_prepareArgArray(
  name: string,
  list: readonly string[] | readonly number[],
): string | undefined {
  return list.length > 0 ? `${name}: ${JSON.stringify(list)}` : undefined;
}

/** Which rows of a list to ask for, and in which order. */
export interface ListPart {
  first?: number;
  offset?: number;
  sort?: string;
}

/** The arguments for it. The last sort field is always the list's key, because pages could overlap otherwise. */
export function graphqlutils_prepareListPart({ first, offset, sort }: ListPart, key: string): string[] {
  return [
    first ? `first: ${wholeNumber(first)}` : '',
    offset ? `offset: ${wholeNumber(offset)}` : '',
    sort ? graphqlutils_prepareArg('sort', `${sort}, ${key}`) : '',
  ].filter(Boolean);
}

/**
 * Checks an id or a count before it gets into the text of a query, because it may come from a link. Accepts whole
 * numbers and their texts, and throws for anything else.
 */
export function wholeNumber(value: number | string): number {
  const number = typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : value;
  if (typeof number === 'string' || !Number.isSafeInteger(number)) {
    throw new Error('A query takes whole numbers only.');
  }
  return number;
}

function distinctPaths(shown: (SourceMap[string] | undefined)[]): string[] {
  const paths = shown.flatMap((source) => [source?.prop, source?.state?.code]);
  return [...new Set(paths.filter((path) => path !== undefined))];
}

function toSelectionText(selection: Selection): string {
  return [...selection]
    .map(([name, below]) => (below.size > 0 ? ` ${name} {${toSelectionText(below)} }` : ` ${name}`))
    .join('');
}
