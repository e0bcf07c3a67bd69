/** Whether customers can enter a new record, choose an existing one, or both. */
export enum SelectionMode {
  OnlyNew = '0',
  OnlyExisting = '1',
  Both = '2',
}

/** The id of a bank account that the customer enters. */
export const NEW_BANK = -1;
/** The id of a contact that the customer enters. */
export const NEW_CONTACT = '-1';

export function isOffered(mode: SelectionMode, isNew: boolean): boolean {
  return mode !== (isNew ? SelectionMode.OnlyExisting : SelectionMode.OnlyNew);
}
