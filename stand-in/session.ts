import { createHmac, randomBytes, randomUUID } from 'node:crypto';
import { Refusal } from './feature.ts';
import { type Person, people } from './people.ts';
import { type World, perWorld } from './world.ts';

const secret = randomBytes(32);

/** How long access tokens last, and the refresh tokens that are still valid. */
export const sessions = perWorld('sessions', () => ({
  tokenSeconds: 20 * 60,
  refreshTokens: new Map<string, { username: string; fingerprint: string }>(),
}));

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
const sign = (text: string) => createHmac('sha256', secret).update(text).digest('base64url');

export function issueTokens(world: World, person: Person, fingerprint: string) {
  const { tokenSeconds, refreshTokens } = sessions(world);
  const claims = {
    sub: String(person.idContatto),
    unique_name: person.username,
    exp: Math.floor(Date.now() / 1000) + tokenSeconds,
  };
  const text = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`;
  const refresh_token = randomUUID();
  refreshTokens.set(refresh_token, { username: person.username, fingerprint });
  return { access_token: `${text}.${sign(text)}`, refresh_token };
}

/** A refresh token works once, for the user and the fingerprint that signed in. */
export function refreshTokens(world: World, refreshToken: string, username: string, fingerprint: string) {
  const known = sessions(world).refreshTokens;
  const session = known.get(refreshToken);
  known.delete(refreshToken);
  if (session?.username !== username || session.fingerprint !== fingerprint) {
    throw new Refusal({ invalidCredential: true }, 401);
  }
  return issueTokens(world, personNamed(world, username), fingerprint);
}

export function personNamed(world: World, username: string): Person {
  const person = Object.values(people(world)).find((person) => person.username === username?.toLowerCase());
  if (!person) {
    throw new Refusal({ invalidCredential: true });
  }
  return person;
}

/** Checks user name and password, but not whether the account may sign in. */
export function personWith(
  world: World,
  { username, password }: { username?: string; password?: string },
): Person {
  if (!username || !password) {
    throw new Refusal({ incompleteCredential: true });
  }
  const person = personNamed(world, username);
  if (person.password !== password) {
    throw new Refusal({ invalidCredential: true });
  }
  return person;
}

export function personOf(world: World, authorization: string): Person {
  const [header, payload, signature] = authorization.replace(/^Bearer /, '').split('.');
  if (signature !== sign(`${header}.${payload}`)) {
    throw new Refusal({}, 401);
  }
  const { exp, unique_name } = JSON.parse(Buffer.from(payload, 'base64url').toString());
  if (exp * 1000 <= Date.now()) {
    throw new Refusal({}, 401);
  }
  return personNamed(world, unique_name);
}
