import { MotivoReclamoDefinition } from '../models/motivi-reclamo';

/** The most letters of a subject that the server stores. */
export const LONGEST_SUBJECT = 50;

/**
 * The first text of a subject or description. If the customer can't change the field, it always has a text, because the
 * server requires one, and that text is cut to `longest`.
 */
export function startingText(
  given: string | null | undefined,
  isFixed: boolean | undefined,
  { descrizione }: MotivoReclamoDefinition,
  longest?: number,
): string | null {
  return isFixed ? (given || descrizione || '-').slice(0, longest) : given || null;
}
