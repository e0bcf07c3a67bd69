import { randomUUID } from 'node:crypto';
import { Refusal } from './feature.ts';
import { type World, perWorld } from './world.ts';

/** What a link in a mail makes the app do. */
interface LinkAction {
  type: string;
  token: string;
  /** Lets the link into what the mail is about. */
  authToken: string;
}

interface Mail {
  to: string;
  link: string;
  action: LinkAction;
}

/** Nothing leaves this machine: tests open the links from here. */
export const mails = perWorld('mails', () => ({ sent: [] as Mail[] }));

/** The address of a link that makes the app do something when it has opened the page. */
export function linkTo(address: string, ...actions: object[]): string {
  return `${address}#vskdo=${encodeURIComponent(btoa(JSON.stringify(actions)))}`;
}

/** Sends a link about something. Its token ends with the id of that. */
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

/** The mail that a link was sent with. */
export function mailWith(world: World, type: string, token: string): Mail {
  const mail = mails(world).sent.find(({ action }) => action.type === type && action.token === token);
  if (!mail) {
    throw new Refusal({ invalidToken: true });
  }
  return mail;
}
