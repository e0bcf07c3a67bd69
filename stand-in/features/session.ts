import { createHash } from 'node:crypto';
import { type Feature, Refusal, envelope } from '../feature.ts';
import { issueTokens, personOf, personWith, refreshTokens } from '../session.ts';

export const feature: Feature = {
  routes: {
    'POST api/login': ({ world, body }) => {
      const person = personWith(world, body);
      if (person.credential) {
        throw new Refusal({ credential: person.credential });
      }
      return envelope(issueTokens(world, person, body.fingerprint));
    },

    'POST api/refresh-token': ({ world, body }) =>
      envelope(refreshTokens(world, body.refresh_token, body.username, body.fingerprint)),

    /** Starts a session for a customer who is signed in to another front end. */
    'POST api/shared-login': ({ world, body }) =>
      envelope(issueTokens(world, personOf(world, body.token), body.fingerprint)),

    'GET api/user/info': ({ person }) => ({
      userInfo: {
        idAnagrafica: person.anagrafiche[0].idAnagrafica,
        idContatto: person.idContatto,
        username: person.username,
        nome: person.nome,
        cognome: person.cognome,
        email: person.email,
        emailHash: createHash('md5').update(person.email).digest('hex'),
        cellulare: person.cellulare,
        cFisc: person.cFisc,
        ...person.profilo,
        stickers: '00000000',
      },
      anagrafiche: person.anagrafiche,
    }),
  },
};
