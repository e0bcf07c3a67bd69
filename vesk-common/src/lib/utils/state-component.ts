/** Where a simple edit form stands: being filled in, saved, or refused. */
export enum BaseComponentEnum {
  insert,
  success,
  error,
}
