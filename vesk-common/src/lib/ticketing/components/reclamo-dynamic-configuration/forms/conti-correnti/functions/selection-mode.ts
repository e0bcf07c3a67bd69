/** Whether customers may name something new, something that the retailer knows, or either. */
export enum SelectionMode {
  OnlyNew = '0',
  OnlyExisting = '1',
  Both = '2',
}

/** In place of the id of a bank that is still to be entered. */
export const NEW_BANK = -1;
/** In place of the id of such a contact. */
export const NEW_CONTACT = '-1';

export function isOffered(mode: SelectionMode, isNew: boolean): boolean {
  return mode !== (isNew ? SelectionMode.OnlyExisting : SelectionMode.OnlyNew);
}
