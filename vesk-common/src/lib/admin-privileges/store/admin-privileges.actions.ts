/*
 * Defines the store actions for loading an operator's privileges: a load ends in success with the
 * privileges or in failure with the errors, and a dispose cancels a load that is still running.
 * Each class repeats its static `type` on the instance, where NgRx expects it.
 */
import { LoadErrors } from '@vesk-common/config/store/config.models';
import { AdminPrivileges } from './admin-privileges.models';

export class LoadAdminPrivileges {
  static readonly type = '[admin-privileges] Load AdminPrivileges';
  readonly type = LoadAdminPrivileges.type;
}

export class LoadAdminPrivilegesSuccess {
  static readonly type = '[admin-privileges] Load AdminPrivileges Success';
  readonly type = LoadAdminPrivilegesSuccess.type;

  constructor(readonly adminPrivilegesKeys: AdminPrivileges) {}
}

export class LoadAdminPrivilegesFail {
  static readonly type = '[admin-privileges] Load AdminPrivileges Fail';
  readonly type = LoadAdminPrivilegesFail.type;

  constructor(readonly payload: LoadErrors) {}
}

export class DisposeAdminPrivileges {
  static readonly type = '[admin-privileges] Dispose AdminPrivileges';
  readonly type = DisposeAdminPrivileges.type;
}
