import { MotivoReclamoDefinition } from '../models/motivi-reclamo';

/**
 * What the subject or the description of a new request starts with. One that the customer can't write is there all
 * the same: the server wants a text.
 */
export function startingText(
  given: string | null | undefined,
  isFixed: boolean | undefined,
  { descrizione }: MotivoReclamoDefinition,
): string | null {
  return given || (isFixed ? descrizione || '-' : null);
}
