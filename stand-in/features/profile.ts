import { type Feature, Refusal, envelope } from '../feature.ts';
import { perWorld } from '../world.ts';
import { SMS_CODE } from './account.ts';
import { config } from './config.ts';

interface Preference {
  idNotificaCategoria: number;
  idCanaliNotifica: number;
  attivo: boolean;
}

/** Changes to profiles, by the id of the person. */
const profiles = perWorld('profiles', () => ({
  /** New mail addresses that are not confirmed yet. */
  emails: new Map<number, string>(),
  notifications: new Map<number, Preference[]>(),
  /** Phone numbers that were confirmed with a code. */
  numbers: new Set<string>(),
}));

export const feature: Feature = {
  routes: {
    'GET api/lookup/canale/contatto': () => [
      { id: 1, description: 'Email' },
      { id: 2, description: 'SMS' },
      { id: 3, description: 'Telefono' },
      { id: 4, description: 'Posta' },
    ],

    'GET api/user/pending-validation': ({ world, person }) =>
      envelope({ email: profiles(world).emails.get(person.idContatto) ?? null, phone: null }),

    /** A new mail address replaces the old one only after its confirmation. */
    'POST api/user/info/update': ({ world, person, body }) => {
      const { email, cellulare, ...others } = body;
      if (email) {
        profiles(world).emails.set(person.idContatto, email);
        return envelope({ updated: true, otp: { sent: false }, notifica: { sent: true } });
      }
      if (cellulare) {
        if (config(world).zelOtpEditPhoneNumberRequired && !profiles(world).numbers.has(cellulare)) {
          throw new Refusal();
        }
        person.cellulare = cellulare;
      }
      Object.assign(person.profilo, others);
      return envelope({ updated: true, otp: { sent: false }, notifica: { sent: false } });
    },

    'POST api/user/privacy/update': ({ person, body }) => {
      Object.assign(person.profilo, body);
      return envelope({ updated: true });
    },

    'POST api/otp/send': ({ person, body }) => {
      if (!person || !body.phoneNumber || !body.smsText) {
        throw new Refusal();
      }
      return envelope({});
    },

    'POST api/otp/verify': ({ world, person, body }) => {
      const succeed = Boolean(person) && body.otp === SMS_CODE;
      if (succeed) {
        profiles(world).numbers.add(body.phoneNumber);
      }
      return envelope({ succeed });
    },

    'GET api/notifiche/canali': () => [
      { idCanaliNotifica: 1, descrizione: 'Email' },
      { idCanaliNotifica: 2, descrizione: 'SMS' },
    ],

    'GET api/notifiche/preferenze-default': () => [
      { idNotificaCategoria: 1, idCanaliNotifica: 1, forza: true },
      { idNotificaCategoria: 1, idCanaliNotifica: 2, forza: false },
      { idNotificaCategoria: 2, idCanaliNotifica: 1, forza: false },
    ],

    'GET api/notifiche/preferenze': ({ world, person }) =>
      profiles(world).notifications.get(person.idContatto) ?? [],

    'POST api/notifiche/preferenze': ({ world, person, body }) => {
      const preferences = body.map((preference: Record<keyof Preference, unknown>) => ({
        idNotificaCategoria: Number(preference.idNotificaCategoria),
        idCanaliNotifica: Number(preference.idCanaliNotifica),
        attivo: preference.attivo === true,
      }));
      profiles(world).notifications.set(person.idContatto, preferences);
      return envelope({});
    },
  },
};
