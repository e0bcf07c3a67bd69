import { createHash, generateKeyPairSync, randomUUID, sign } from 'node:crypto';
import { SERVER, backToApp, page } from './back-to-app.ts';
import { type Handler, Refusal } from './feature.ts';

/** A small OpenID provider. Its sign-in page asks for no password: a click chooses the person who signs in. */

export interface Identity {
  sub: string;
  given_name: string;
  family_name: string;
  email: string;
}

const identity = (given_name: string, family_name: string): Identity => {
  const sub = `${given_name}.${family_name}`.toLowerCase();
  return { sub, given_name, family_name, email: `${sub}@example.it` };
};

const identities = [identity('Maria', 'Bellincioni'), identity('Paolo', 'Ferri'), identity('Elena', 'Sala')];

export const ISSUER = `${SERVER}/openid`;
export const CLIENT_ID = 'zanfor-app';

const LIFETIME = 3600;
const KEY_ID = 'stand-in';
const { privateKey, publicKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });

interface Grant {
  identity: Identity;
  request: URLSearchParams;
}

const codes = new Map<string, Grant>();
const accessTokens = new Map<string, Identity>();

export function identityOf(accessToken: string): Identity {
  const known = accessTokens.get(accessToken);
  if (!known) {
    throw new Refusal({ invalidCredential: true }, 401);
  }
  return known;
}

export const providerRoutes: Record<string, Handler> = {
  'GET openid/.well-known/openid-configuration': () => ({
    issuer: ISSUER,
    authorization_endpoint: `${ISSUER}/authorize`,
    token_endpoint: `${ISSUER}/token`,
    jwks_uri: `${ISSUER}/keys`,
    end_session_endpoint: `${ISSUER}/end-session`,
    response_types_supported: ['code'],
    subject_types_supported: ['public'],
    id_token_signing_alg_values_supported: ['ES256'],
    code_challenge_methods_supported: ['S256'],
  }),

  'GET openid/keys': () => ({
    keys: [{ ...publicKey.export({ format: 'jwk' }), kid: KEY_ID, use: 'sig', alg: 'ES256' }],
  }),

  'GET openid/authorize': ({ query }) =>
    page(
      'Identità Serena',
      `
      <h1>Chi sei?</h1>
      <form method="post" action="authorize?${query}">
        ${identities.map(({ sub, given_name, family_name }) => `<button name="sub" value="${sub}">${given_name} ${family_name}</button>`).join('')}
        <button>Annulla</button>
      </form>
    `,
    ),

  'POST openid/authorize': ({ query, body }) => {
    const sub = new URLSearchParams(body).get('sub');
    const chosen = identities.find((known) => known.sub === sub);
    const state = query.get('state') ?? '';
    if (!chosen) {
      return backToApp(query.get('redirect_uri'), { error: 'access_denied', state, iss: ISSUER });
    }
    const code = randomUUID();
    codes.set(code, { identity: chosen, request: query });
    return backToApp(query.get('redirect_uri'), { code, state, iss: ISSUER });
  },

  'POST openid/token': ({ body }) => {
    const form = new URLSearchParams(body);
    const code = form.get('code') ?? '';
    const grant = codes.get(code);
    codes.delete(code);
    const challenge = createHash('sha256')
      .update(form.get('code_verifier') ?? '')
      .digest('base64url');
    const expected = {
      client_id: form.get('client_id'),
      redirect_uri: form.get('redirect_uri'),
      code_challenge: challenge,
    };
    if (!grant || Object.entries(expected).some(([name, value]) => grant.request.get(name) !== value)) {
      throw new Refusal({ invalid_grant: true });
    }
    const access_token = randomUUID();
    accessTokens.set(access_token, grant.identity);
    return {
      access_token,
      token_type: 'Bearer',
      expires_in: LIFETIME,
      id_token: idToken({
        ...grant.identity,
        aud: grant.request.get('client_id'),
        nonce: grant.request.get('nonce'),
      }),
    };
  },

  'GET openid/end-session': ({ query }) => backToApp(query.get('post_logout_redirect_uri'), {}),
};

function idToken(claims: object): string {
  const iat = Math.floor(Date.now() / 1000);
  const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
  const header = encode({ alg: 'ES256', typ: 'JWT', kid: KEY_ID });
  const payload = encode({ ...claims, iss: ISSUER, iat, exp: iat + LIFETIME });
  const key = { key: privateKey, dsaEncoding: 'ieee-p1363' as const };
  return `${header}.${payload}.${sign('sha256', Buffer.from(`${header}.${payload}`), key).toString('base64url')}`;
}
