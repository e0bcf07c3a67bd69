/** The code of a user who can sign in. */
export const ACTIVE_USER = 'UN-1';

/** A user who can act for a customer record. */
export interface Contatto {
  idContatto: number;
  username?: string | null;
  unifiedStatusCode?: string | null;
  isActive?: boolean;
  /** True while the user is being validated. The status can't be changed during that time. */
  isValidating?: boolean;
  /** The system that the user comes from. `idContatto` is unique only within it. */
  userOrigin: string;
}
