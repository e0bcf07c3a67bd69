import { randomUUID } from 'node:crypto';
import { type Call, Refusal } from './feature.ts';

/** The download that a file token allows. */
interface Permission {
  /** The call that asked for the token. The download itself names neither a person nor a world. */
  call: Call;
  operationType: string;
  /** Names the files to download, by their ids for instance. Each `operationType` has its own format. */
  operationData: string;
}

const permissions = new Map<string, Permission>();

export function issueFileToken(permission: Permission): { access_token: string } {
  const access_token = randomUUID();
  permissions.set(access_token, permission);
  return { access_token };
}

/** Returns what the token allows, and deletes it because each token works once. */
export function redeemFileToken(token: string | null, operationType: string): Permission {
  const permission = permissions.get(token ?? '');
  permissions.delete(token ?? '');
  if (permission?.operationType !== operationType) {
    throw new Refusal({ invalidToken: true }, 403);
  }
  return permission;
}
