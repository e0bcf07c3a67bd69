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

/** News about the requests of `requests.ts`, by position: the id of the request, and what has happened to it. */
const NEWS: Record<number, [id: number, text: string]> = {
  0: [7003, 'è stata presa in carico'],
  3: [7002, 'aspetta un documento'],
  4: [7001, 'è stata completata'],
};

const COUNT = 32;

/** The app hides notifications about invoices. The first page has one of them, the second page nothing else. */
const isAboutInvoice = (index: number) => index === 1 || (index >= 10 && index < 20);

function messageOf(supplies: Contratto[], requests: StoredRequest[], index: number) {
  if (isAboutInvoice(index)) {
    return { contenuto: '<p>È disponibile una nuova bolletta.</p>', link: 'Fatture', linkParametri: '{}' };
  }
  const [id, text] = NEWS[index] ?? [];
  const request = requests.find(({ idreclamo }) => idreclamo === id);
  if (request) {
    return {
      contenuto: `<p>La richiesta <b>${request.motivoReclamo}</b> ${text}.</p>`,
      link: 'Reclami',
      linkParametri: JSON.stringify({ IDReclamo: String(id) }),
    };
  }
  const { idrigaContratto, indirizzo, codUtility } = supplies[index % supplies.length];
  return {
    contenuto:
      index === 2
        ? `<p>Il contratto di <b>${indirizzo}</b> è stato aggiornato.</p>`
        : `<p>Puoi inviare la lettura ${codUtility === 'EE' ? 'della luce' : 'del gas'} di <b>${indirizzo}</b>.</p>`,
    link: 'ContrattiRighe',
    linkParametri: JSON.stringify({ IDRigaContratto: idrigaContratto }),
  };
}

export const notifiche = perWorld('notifiche', (world) => ({
  all: Object.values(people(world)).flatMap((person): Notifica[] => {
    const supplies = contratti(world)
      .all.filter(ownedBy(person))
      .filter(({ idmacroStato }) => idmacroStato === 2);
    const requests = reclami(world).all.filter(ownedBy(person));
    return Array.from({ length: supplies.length && COUNT }, (_, index) => ({
      idContatto: person.idContatto,
      idNotificaMessage: person.idContatto * 100 + COUNT - index,
      dataSchedulazione: daysFromToday(-1 - 15 * index, 9),
      letta: index > 3,
      ...messageOf(supplies, requests, index),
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
