import { daysFromToday } from '../dates.ts';
import { type Feature, envelope } from '../feature.ts';
import { ownedBy, people } from '../people.ts';
import { perWorld } from '../world.ts';
import { type Contratto, contratti } from './supplies.ts';

/** What the server keeps for somebody who signs in, the newest first. */
interface Notifica {
  idContatto: number;
  idNotificaMessage: number;
  dataSchedulazione: string;
  contenuto: string;
  letta: boolean;
  link: string;
  linkParametri: string;
}

const REQUESTS = [
  ['Aumento di potenza', 'è stata presa in carico'],
  ['Domiciliazione bancaria', 'aspetta un documento'],
  ['Cambio indirizzo di fatturazione', 'è stata completata'],
  ['Copia di una bolletta', 'è stata completata'],
];

const COUNT = 32;

/** The centre shows no news of invoices: they fill the whole second page, and are among those of the first. */
const isAboutInvoice = (index: number) => index === 1 || (index >= 10 && index < 20);

function messageOf({ idrigaContratto, indirizzo }: Contratto, index: number) {
  if (isAboutInvoice(index)) {
    return {
      contenuto: '<p>È disponibile una nuova bolletta.</p>',
      link: 'Fatture',
      linkParametri: JSON.stringify({ IDFattura: 48001 + index }),
    };
  }
  if (index % 3 === 2) {
    return {
      contenuto: `<p>Il contratto di <b>${indirizzo}</b> è stato aggiornato.</p>`,
      link: 'ContrattiRighe',
      linkParametri: JSON.stringify({ IDRigaContratto: idrigaContratto }),
    };
  }
  const [subject, news] = REQUESTS[index % REQUESTS.length];
  return {
    contenuto: `<p>La richiesta <b>${subject}</b> ${news}.</p>`,
    link: 'Reclami',
    linkParametri: JSON.stringify({ IDReclamo: String(9000 - index) }),
  };
}

export const notifiche = perWorld('notifiche', (world) => ({
  all: Object.values(people(world)).flatMap((person): Notifica[] => {
    const supply = contratti(world).all.find(ownedBy(person));
    return Array.from({ length: supply ? COUNT : 0 }, (_, index) => ({
      idContatto: person.idContatto,
      idNotificaMessage: person.idContatto * 100 + COUNT - index,
      dataSchedulazione: daysFromToday(-1 - 4 * index, 9),
      letta: index > 3,
      ...messageOf(supply!, index),
    }));
  }),
}));

const listOf: NonNullable<Feature['routes']>[string] = ({ world, person, params, query }) =>
  notifiche(world)
    .all.filter(({ idContatto }) => idContatto === person.idContatto)
    .filter(({ idNotificaMessage }) => !params.id || idNotificaMessage < Number(params.id))
    .slice(0, Number(query.get('limit')));

export const feature: Feature = {
  routes: {
    'GET api/notifiche/list': listOf,
    'GET api/notifiche/list/:id': listOf,

    'POST api/notifiche/set-read-status': ({ world, person, body }) => {
      notifiche(world)
        .all.filter(({ idContatto }) => idContatto === person.idContatto)
        .filter(({ idNotificaMessage }) => idNotificaMessage === body.idNotificaMessage)
        .forEach((one) => (one.letta = body.isRead));
      return envelope({});
    },

    'POST api/notifiche/bulk-read-status': ({ world, person, body }) => {
      notifiche(world)
        .all.filter(({ idContatto }) => idContatto === person.idContatto)
        .forEach((one) => (one.letta = body.isRead));
      return envelope({});
    },
  },
};
