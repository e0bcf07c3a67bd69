import { AccessLevelFlags, MaxAccessLevelMask } from './access-level.enum';

/** Kinds of role, which a role type code combines as bits. */
export enum RoleType {
  Standard = 1,
  Share = 2,
}

/** The access levels that roles of these kinds can have. */
export function getAccessLevelMask(roleTypeCode: number): number {
  const standard = roleTypeCode & RoleType.Standard ? MaxAccessLevelMask & ~AccessLevelFlags.Share : 0;
  const share = roleTypeCode & RoleType.Share ? AccessLevelFlags.Share : 0;
  return standard | share;
}
