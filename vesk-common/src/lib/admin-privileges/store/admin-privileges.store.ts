/*
 * Holds how far the load of an operator's privileges has come, and its result. A load marks the
 * slice as busy, then success or failure replaces it. Disposal can come at any point and leaves an
 * empty set.
 */
import { ActionReducer, StateStore } from '@dalo/store/store-class';
import {
  DisposeAdminPrivileges,
  LoadAdminPrivileges,
  LoadAdminPrivilegesFail,
  LoadAdminPrivilegesSuccess,
} from './admin-privileges.actions';
import { AdminPrivilegesState } from './admin-privileges.models';

export const STORE_ADMINPRIVILEGES = 'adminprivileges';

/**
 * `adminPrivileges` is missing before the first answer and after a failure, but an empty object
 * after disposal, so readers must cope with both.
 */
@StateStore<AdminPrivilegesState>({ loading: false, loaded: false })
export class AdminPrivilegesStore {
  @ActionReducer(LoadAdminPrivileges)
  adminPrivilegesLoad(state: AdminPrivilegesState): AdminPrivilegesState {
    // Keeps the earlier result during a reload, so `loaded` and `loading` can both be true.
    return { ...state, loading: true };
  }

  @ActionReducer(LoadAdminPrivilegesSuccess)
  adminPrivilegesSuccess(
    _state: AdminPrivilegesState,
    { adminPrivilegesKeys }: LoadAdminPrivilegesSuccess,
  ): AdminPrivilegesState {
    return { loaded: true, loading: false, adminPrivileges: adminPrivilegesKeys };
  }

  @ActionReducer(LoadAdminPrivilegesFail)
  adminPrivilegesFailure(
    _state: AdminPrivilegesState,
    { payload }: LoadAdminPrivilegesFail,
  ): AdminPrivilegesState {
    // Builds the state anew, so privileges from an earlier load are gone after a failed reload.
    return { loaded: false, loading: false, errors: payload };
  }

  @ActionReducer(DisposeAdminPrivileges)
  disposeAdminPrivileges(): AdminPrivilegesState {
    return { loaded: false, loading: false, adminPrivileges: {} };
  }
}
