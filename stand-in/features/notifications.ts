import { daysFromToday } from '../dates.ts';
import { type Feature, envelope } from '../feature.ts';
import { ownedBy, people } from '../people.ts';
import { perWorld } from '../world.ts';
import { type StoredRequest, reclami } from './requests.ts';
import { type Contratto, contratti } from './supplies.ts';

interface Notifica {
  idContatto: number;
  idNotificaMessage: number;
  dataSchedulazione: string;
  contenuto: string;
  letta: boolean;
  link: string;
  linkParametri: string;
}

/** News about the requests of `requests.ts`, by their ids. */
const NEWS: Record<number, string> = {
  7001: 'è stata completata',
  7002: 'è stata presa in carico',
  7003: 'aspetta un documento',
  7004: 'aspetta di essere inviata',
};

const COUNT = 32;

/** The app hides notifications about invoices. The first page has one of them, the second page nothing else. */
const isAboutInvoice = (index: number) => index === 1 || (index >= 10 && index < 20);

function messageOf({ idrigaContratto, indirizzo }: Contratto, requests: StoredRequest[], index: number) {
  if (isAboutInvoice(index)) {
    return {
      contenuto: '<p>È disponibile una nuova bolletta.</p>',
      link: 'Fatture',
      linkParametri: JSON.stringify({ IDFattura: 48001 + index }),
    };
  }
  if (index % 3 === 2 || !requests.length) {
    return {
      contenuto: `<p>Il contratto di <b>${indirizzo}</b> è stato aggiornato.</p>`,
      link: 'ContrattiRighe',
      linkParametri: JSON.stringify({ IDRigaContratto: idrigaContratto }),
    };
  }
  const { idreclamo, motivoReclamo } = requests[index % requests.length];
  return {
    contenuto: `<p>La richiesta <b>${motivoReclamo}</b> ${NEWS[idreclamo]}.</p>`,
    link: 'Reclami',
    linkParametri: JSON.stringify({ IDReclamo: String(idreclamo) }),
  };
}

export const notifiche = perWorld('notifiche', (world) => ({
  all: Object.values(people(world)).flatMap((person): Notifica[] => {
    const supply = contratti(world).all.find(ownedBy(person));
    const requests = reclami(world)
      .all.filter(ownedBy(person))
      .filter(({ idreclamo }) => idreclamo in NEWS);
    return Array.from({ length: supply ? COUNT : 0 }, (_, index) => ({
      idContatto: person.idContatto,
      idNotificaMessage: person.idContatto * 100 + COUNT - index,
      dataSchedulazione: daysFromToday(-1 - 4 * index, 9),
      letta: index > 3,
      ...messageOf(supply!, requests, index),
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
        .forEach((notification) => (notification.letta = body.isRead));
      return envelope({});
    },

    'POST api/notifiche/bulk-read-status': ({ world, person, body }) => {
      notifiche(world)
        .all.filter(({ idContatto }) => idContatto === person.idContatto)
        .forEach((notification) => (notification.letta = body.isRead));
      return envelope({});
    },
  },
};
