import { randomUUID } from 'node:crypto';
import { type Call, Refusal } from './feature.ts';

/** What one download may open. */
interface Permission {
  /** The call that asked for the token: the phone's own browser sends neither a session nor a world. */
  call: Call;
  operationType: string;
  /** Ids of the documents. */
  operationData: string;
}

const permissions = new Map<string, Permission>();

export function issueFileToken(permission: Permission): { access_token: string } {
  const access_token = randomUUID();
  permissions.set(access_token, permission);
  return { access_token };
}

/** A token opens one kind of document, once. */
export function redeemFileToken(token: string | null, operationType: string): Permission {
  const permission = permissions.get(token ?? '');
  permissions.delete(token ?? '');
  if (permission?.operationType !== operationType) {
    throw new Refusal({ invalidToken: true }, 403);
  }
  return permission;
}
