import { randomUUID } from 'node:crypto';
import { Refusal } from './feature.ts';
import { type World, perWorld } from './world.ts';

/** The action that the app runs when the customer opens a mailed link. */
interface LinkAction {
  type: string;
  token: string;
  /** Allows the app to make calls about the contract. */
  authToken: string;
}

interface Mail {
  to: string;
  link: string;
  action: LinkAction;
}

/** The stand-in sends no mail: tests read the links here. */
export const mails = perWorld('mails', () => ({ sent: [] as Mail[] }));

/** A link that opens a page of the app and makes the app carry out these actions. */
export function linkTo(address: string, ...actions: object[]): string {
  return `${address}#vskdo=${encodeURIComponent(btoa(JSON.stringify(actions)))}`;
}

/** Mails a link about a contract. The link's token ends with the contract's id. */
export function mailLink(
  world: World,
  {
    to,
    returnUrl,
    type,
    id,
    authToken,
  }: Omit<LinkAction, 'token'> & { to: string; returnUrl: string; id: number },
): void {
  const action = { type, token: `link|${randomUUID()}|${id}`, authToken };
  mails(world).sent.push({ to, link: linkTo(returnUrl, action), action });
}

/** The mail whose link has this token. */
export function mailWith(world: World, type: string, token: string): Mail {
  const mail = mails(world).sent.find(({ action }) => action.type === type && action.token === token);
  if (!mail) {
    throw new Refusal({ invalidToken: true });
  }
  return mail;
}
