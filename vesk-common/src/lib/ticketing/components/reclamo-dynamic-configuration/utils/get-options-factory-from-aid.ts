import { Observable, of } from 'rxjs';
import { AidFieldDefinition } from '../../../models/motivi-reclamo';

/** A choice of an extra field. */
export interface AidOption {
  value: string;
  label: string;
}

/** Emits the choices of an extra field; an empty list if the type lacks it. */
export function getOptionsFactoryFromAID(
  applicationFieldDefinitions: readonly AidFieldDefinition[] | null | undefined,
  fieldName: string,
): Observable<AidOption[]> {
  const field = applicationFieldDefinitions?.find(({ name }) => name === fieldName);
  const choices = Object.entries(field?.evaluatedChoice ?? {}).filter(([value]) => value);
  return of(choices.map(([value, label]) => ({ value, label })));
}
