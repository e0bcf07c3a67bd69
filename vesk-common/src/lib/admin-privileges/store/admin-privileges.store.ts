import { StateStore } from '@dalo/store/store-class';

export const STORE_ADMINPRIVILEGES = 'adminprivileges';

export interface AdminPrivilegesState {
  loading: boolean;
  loaded: boolean;
}

@StateStore<AdminPrivilegesState>({ loading: false, loaded: false })
export class AdminPrivilegesStore {}
