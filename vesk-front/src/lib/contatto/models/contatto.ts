/** The code of a user who can sign in. */
export const ACTIVE_USER = 'UN-1';

/** Somebody who acts for a customer record, with the properties that were asked for. */
export interface Contatto {
  idContatto: number;
  username?: string | null;
  unifiedStatusCode?: string | null;
  isActive?: boolean;
  /** The user is being checked: the status can't be changed meanwhile. */
  isValidating?: boolean;
  /** Where the user comes from. With the id it names one user. */
  userOrigin: string;
}
