import { createHash } from 'node:crypto';
import { type Feature, Refusal, envelope } from '../feature.ts';
import { issueTokens, personNamed, refreshTokens } from '../session.ts';

export const feature: Feature = {
  routes: {
    'POST api/login': ({ world, body }) => {
      if (!body.username || !body.password) {
        throw new Refusal({ incompleteCredential: true });
      }
      const person = personNamed(world, body.username);
      if (person.password !== body.password) {
        throw new Refusal({ invalidCredential: true });
      }
      if (person.credential) {
        throw new Refusal({ credential: person.credential });
      }
      return envelope(issueTokens(world, person, body.fingerprint));
    },

    'POST api/refresh-token': ({ world, body }) =>
      envelope(refreshTokens(world, body.refresh_token, body.username, body.fingerprint)),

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
        stickers: '00000000',
      },
      anagrafiche: person.anagrafiche,
    }),
  },
};
