import { LoadErrors } from '@vesk-common/config/store/config.models';

/** An operator's privileges, by key, as the server gives them. */
export type AdminPrivileges = Record<string, unknown>;

export interface AdminPrivilegesState {
  loading: boolean;
  loaded: boolean;
  adminPrivileges?: AdminPrivileges;
  errors?: LoadErrors;
}
