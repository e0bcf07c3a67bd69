import { type Feature, Refusal, envelope } from '../feature.ts';
import { people, record } from '../people.ts';
import { type World, perWorld } from '../world.ts';
import { SMS_CODE } from './account.ts';
import { config } from './config.ts';

/** Customer records without an account: a person and a company. */
const newcomers = perWorld('newcomers', () => ({
  anna: record(2001, 'SERRA ANNA'),
  officine: record(2002, 'OFFICINE SERRA S.R.L.', 'G'),
}));

/** Phone numbers that were confirmed with a code. Each can be used for one account. */
const confirmedNumbers = perWorld('confirmedNumbers', () => new Set<string>());

const same = (a?: string | null, b?: string | null) => Boolean(a) && a?.toUpperCase() === b?.toUpperCase();

function recordWith(world: World, id: string | number | null) {
  const known = [
    ...Object.values(newcomers(world)),
    ...Object.values(people(world)).flatMap(({ anagrafiche }) => anagrafiche),
  ];
  return known.find(({ idAnagrafica }) => String(idAnagrafica) === String(id));
}

const hasAccount = (world: World, id: string | number | null, cfisc: string | null) =>
  Object.values(people(world)).some(
    ({ cFisc, anagrafiche }) =>
      same(cFisc, cfisc) && anagrafiche.some(({ idAnagrafica }) => String(idAnagrafica) === String(id)),
  );

export const isTaken = (world: World, name: string | null) =>
  Object.values(people(world)).some(({ username }) => same(username, name));

export const feature: Feature = {
  routes: {
    'GET api/registrazione/anagrafica/get': ({ world, query }) => {
      const found = recordWith(world, query.get('codice'));
      return envelope(
        found && {
          idAnagrafica: found.idAnagrafica,
          tipoPersona: found.tipoPersona,
          stickersBitMask: found.stickers,
        },
      );
    },

    'GET api/registrazione/anagrafica/exists': ({ world, query }) => {
      const found = recordWith(world, query.get('idAnagrafica'));
      return envelope({
        exists: same(found?.cfisc, query.get('cfisc')) || same(found?.piva, query.get('piva')),
      });
    },

    'GET api/registrazione/user/exists': ({ world, query }) =>
      envelope({ exists: hasAccount(world, query.get('idAnagrafica'), query.get('cfisc')) }),

    'GET api/registrazione/username/exists': ({ world, query }) =>
      envelope({ exists: isTaken(world, query.get('username')) }),

    'POST api/registrazione/contatto/save': ({ world, body }) => {
      const found = recordWith(world, body.idAnagrafica);
      const { username, password, cellulare } = body;
      if (
        !found ||
        !(password || body.oAuthIdentity?.sub) ||
        !body.privacyContratto ||
        isTaken(world, username)
      ) {
        throw new Refusal({ notValid: true });
      }
      if (hasAccount(world, found.idAnagrafica, body.cfiscContatto)) {
        throw new Refusal({ userExists: true });
      }
      if (config(world)['zelOtpSignUpRequired'] && !confirmedNumbers(world).delete(cellulare)) {
        throw new Refusal({ invalidOtp: true });
      }
      Object.assign(people(world), {
        [username ?? body.oAuthIdentity.sub]: {
          username: username?.toLowerCase() ?? null,
          password,
          idContatto: 1000 + Object.keys(people(world)).length,
          nome: body.nome,
          cognome: body.cognome,
          email: body.email,
          cellulare,
          cFisc: body.cfiscContatto.toUpperCase(),
          profilo: {
            privacyContrattuale: body.privacyContratto,
            privacyCommerciale: body.privacyCommerciale,
            privacyCommercialeTerzi: body.privacyCommercialeTerzi,
            privacyProfilazioneConsumo: body.privacyProfilazioneConsumo,
            preferenzeCanaliContatto: body.preferenzeCanaliContatto,
          },
          anagrafiche: [found],
        },
      });
      return envelope({ userSaved: true, notificaValidazioneSent: Boolean(body.email) });
    },

    'POST api/otp/registrazione/send': ({ body }) => {
      if (!body.phoneNumber || !body.smsText) {
        throw new Refusal();
      }
      return envelope({});
    },

    'POST api/otp/registrazione/verify': ({ world, body }) => {
      const succeed = body.otp === SMS_CODE;
      if (succeed) {
        confirmedNumbers(world).add(body.phoneNumber);
      }
      return envelope({ succeed });
    },
  },
};
