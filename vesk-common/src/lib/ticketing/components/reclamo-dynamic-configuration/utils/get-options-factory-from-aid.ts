import { Observable, of } from 'rxjs';
import { AidFieldDefinition } from '../../../models/motivi-reclamo';

/** A choice of a request type's field. */
export interface AidOption {
  value: string;
  label: string;
}

/** None for a type that lacks the field. */
export function getOptionsFactoryFromAID(
  applicationFieldDefinitions: readonly AidFieldDefinition[] | null | undefined,
  fieldName: string,
): Observable<AidOption[]> {
  const field = applicationFieldDefinitions?.find(({ name }) => name === fieldName);
  const choices = Object.entries(field?.evaluatedChoice ?? {}).filter(([value]) => value);
  return of(choices.map(([value, label]) => ({ value, label })));
}
