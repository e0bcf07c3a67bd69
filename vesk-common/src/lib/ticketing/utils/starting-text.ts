import { MotivoReclamoDefinition } from '../models/motivi-reclamo';

/** What the server keeps of a subject, in letters. */
export const LONGEST_SUBJECT = 50;

/**
 * What the subject or the description of a new request starts with. One that the customer can't write is there all
 * the same: the server wants a text. Nobody could shorten it, so it fits from the start.
 */
export function startingText(
  given: string | null | undefined,
  isFixed: boolean | undefined,
  { descrizione }: MotivoReclamoDefinition,
  longest?: number,
): string | null {
  return isFixed ? (given || descrizione || '-').slice(0, longest) : given || null;
}
