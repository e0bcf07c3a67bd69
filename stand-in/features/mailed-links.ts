import { type Feature, Refusal, envelope } from '../feature.ts';
import type { Person } from '../people.ts';
import { issueTokens, personNamed } from '../session.ts';
import { type World, perWorld } from '../world.ts';
import { brokenPolicy } from './account.ts';

/** The first part of a link's token, such as "E-mail/elena.marini". Each token works once. */
type Purpose = 'E-mail' | 'ValidazioneAmmCondominio' | 'password';

const usedLinks = perWorld('used links', () => ({ tokens: new Set<string>() }));

function ownerOf(world: World, token: string, purpose: Purpose): Person {
  const [writtenFor, username] = String(token).split('/');
  if (writtenFor !== purpose || usedLinks(world).tokens.has(token)) {
    throw new Refusal();
  }
  return personNamed(world, username);
}

export const feature: Feature = {
  routes: {
    'POST api/user/confirmation': ({ world, body: { token, fingerprint, type } }) => {
      const person = ownerOf(world, token, type);
      usedLinks(world).tokens.add(token);
      const awaited = type === 'E-mail' ? 'mailNotVerified' : 'ammCondNotVerified';
      const alreadyValidated = !person.credential?.[awaited];
      person.credential = alreadyValidated ? person.credential : undefined;
      const userEnabled = !person.credential;
      return envelope({
        eMailConfirmed: type === 'E-mail',
        adminConfirmed: type !== 'E-mail',
        alreadyValidated,
        userEnabled,
        auth: userEnabled && !alreadyValidated ? issueTokens(world, person, fingerprint) : null,
      });
    },

    'POST api/user/recovery-password/check-token': ({ world, body }) => {
      ownerOf(world, body.token, 'password');
      return envelope({});
    },

    'POST api/user/change-password': ({ world, body: { token, password } }) => {
      const person = ownerOf(world, token, 'password');
      if (brokenPolicy(password)) {
        throw new Refusal({ passwordErrors: true });
      }
      if (password === person.password) {
        throw new Refusal({ credentialErrors: { lastDistinctPasswordNumber: 3 } });
      }
      person.password = password;
      usedLinks(world).tokens.add(token);
      return envelope({ passwordChanged: true });
    },
  },
};
