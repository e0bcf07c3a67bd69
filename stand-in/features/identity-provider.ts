import { type Feature, Refusal, envelope } from '../feature.ts';
import { CLIENT_ID, ISSUER, identityOf, providerRoutes } from '../identity-provider.ts';
import { people } from '../people.ts';
import { issueTokens, personNamed, personWith } from '../session.ts';
import { perWorld } from '../world.ts';

const provider = {
  oAuthConfigId: 7,
  name: 'Identità Serena',
  enabled: true,
  buttonText: '',
  issuer: ISSUER,
  clientId: `${CLIENT_ID}-web`,
  clientIdApp: CLIENT_ID,
  responseType: 'code',
  scope: 'openid profile email',
  redirectUri: null,
  postLogoutRedirectUri: null,
};

/** User names by identity of the provider. */
const linkedIdentities = perWorld('linkedIdentities', (): Record<string, string> => ({
  'maria.bellincioni': 'maria.bellincioni',
}));

export const feature: Feature = {
  routes: {
    ...providerRoutes,

    'GET api/oauth/configurations': () => [provider],
    'GET api/oauth/configurations/7': () => provider,
    'GET api/oauth/logout-configuration': () => provider,

    'POST api/oauth/login': ({ world, body }) => {
      const { sub, email } = identityOf(body.token);
      const username = linkedIdentities(world)[sub];
      if (username) {
        return envelope(issueTokens(world, personNamed(world, username), body.fingerprint));
      }
      const known = Object.values(people(world)).some((person) => person.email === email);
      throw new Refusal(known ? { emailUserFound: email } : { userNotFound: true });
    },

    'POST api/oauth/associate-with-credentials': ({ world, body }) => {
      const { sub } = identityOf(body.token);
      linkedIdentities(world)[sub] = personWith(world, body).username;
      return null;
    },
  },
};
