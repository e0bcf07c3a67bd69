import { dateTimeText, daysFromToday } from '../dates.ts';
import { type Call, type Feature, Refusal, envelope } from '../feature.ts';
import { redeemFileToken } from '../file-tokens.ts';
import { sortedPage } from '../lists.ts';
import { ownedBy } from '../people.ts';
import { pdfFile } from '../pdf.ts';
import { perWorld } from '../world.ts';
import { ownInvoices } from './invoices.ts';
import { configResource, requestTypes } from './request-types.ts';

/** `ReclamiStato` of the app. */
const DRAFT = 10;
const STATES: Record<number, string> = { 1: 'Aperta', 2: 'Chiusa', 6: 'Risolta', [DRAFT]: 'In bozza' };
const STEPS: Record<number, string> = { 1: 'Presa in carico', 2: 'In attesa di documenti' };

interface Link {
  idreclamo: number;
  idreclamiSede: number;
  idsede: number;
  idfattura?: number;
}

export interface StoredRequest {
  idreclamo: number;
  idanagrafica: number;
  idmotivoReclamo: number;
  idstatoReclamo: number;
  idstep: number | null;
  motivoReclamo: string;
  dettagli: string;
  risoluzione: string | null;
  datpmo: string;
  reclamiSedi: Link[];
  aidFields: Record<string, unknown>;
  documents: {
    documentDefinitionLogId: number;
    idMotiviReclamoDocumenti: number;
    userDocumentName: string;
  }[];
}

const request = (idreclamo: number, more: Partial<StoredRequest> = {}): StoredRequest => ({
  idreclamo,
  idanagrafica: 1001,
  idmotivoReclamo: 19,
  idstatoReclamo: 1,
  idstep: 1,
  motivoReclamo: 'Nuovo contatore',
  dettagli: 'Quando viene sostituito il contatore?',
  risoluzione: null,
  datpmo: daysFromToday(-2, 10),
  reclamiSedi: [],
  aidFields: {},
  documents: [],
  ...more,
});

export const reclami = perWorld('reclami', () => ({
  /** The last id that was given to a request or a document. */
  last: 7100,
  all: [
    request(7001, {
      idstatoReclamo: 6,
      idstep: null,
      motivoReclamo: 'Importo troppo alto',
      dettagli: 'La bolletta riporta una lettura più alta di quella del contatore.',
      risoluzione: 'La lettura era stimata.\nLa differenza ti viene restituita con la prossima bolletta.',
      datpmo: daysFromToday(-80, 9),
    }),
    request(7002, {
      idmotivoReclamo: 22,
      idstep: 2,
      motivoReclamo: 'Manca la corrente di notte',
      dettagli: 'Da una settimana la corrente manca tra le 2 e le 3.',
      aidFields: { DATAGUASTO: daysFromToday(-54), Segnalato: 1, TelefonoReperibilita: null },
      datpmo: daysFromToday(-47, 18),
      reclamiSedi: [{ idreclamo: 7002, idreclamiSede: 1, idsede: 7001 }],
    }),
    request(7003),
    request(7004, {
      idstatoReclamo: DRAFT,
      idstep: null,
      motivoReclamo: 'Potenza più alta',
      dettagli: 'Vorrei passare a 4,5 kW.',
      datpmo: daysFromToday(-1, 21),
    }),
  ],
}));

export const nextId = ({ world }: Call) => ++reclami(world).last;

/** The request of another customer isn't found either. */
export function ownRequest({ world, person }: Call, id: unknown): StoredRequest {
  const found = reclami(world).all.find(({ idreclamo }) => idreclamo === Number(id));
  if (!found || !ownedBy(person)(found)) {
    throw new Refusal({ notFound: true }, 404);
  }
  return found;
}

/** A customer can change a draft, and a request that waits for documents. */
const isUpdatable = ({ idstatoReclamo, idstep }: StoredRequest) => idstatoReclamo === DRAFT || idstep === 2;

export function resource({ world }: Call, stored: StoredRequest) {
  const { aidFields, documents, ...reclamo } = stored;
  return {
    reclamo: {
      ...reclamo,
      idStatoReclamoNavigation: { descrizione: STATES[reclamo.idstatoReclamo] },
    },
    aidFields,
    isUpdatable: isUpdatable(stored),
    workflow: reclamo.idstep === 2 ? [{ idStepPrev: 2, idStepNext: 3, idStato: 1, default: true }] : [],
    motiviReclamoConfigResource: configResource(requestTypes(world)[reclamo.idmotivoReclamo]),
    motiviReclamoDocumentiLog: documents.map(({ userDocumentName, ...document }) => ({
      ...document,
      documentDefinitionLog: {
        documentDefinitionLogId: document.documentDefinitionLogId,
        userDocumentName,
      },
    })),
  };
}

/** Stores a request under its id, which may have been reserved before. */
export function storeRequest(
  call: Call,
  idreclamo: number,
  idanagrafica: number,
  isNew: boolean,
): StoredRequest {
  const { world, person, body } = call;
  const { reclamo, aidFields } = body;
  const isKnown = reclami(world).all.some((request) => request.idreclamo === idreclamo);
  if (!ownedBy(person)({ idanagrafica }) || !reclamo.motivoReclamo || isNew === isKnown) {
    throw new Refusal({ notValid: true });
  }
  if (isNew) {
    reclami(world).all.push(request(idreclamo, { idanagrafica, datpmo: dateTimeText(new Date()) }));
  }
  const stored = ownRequest(call, idreclamo);
  const { idmotivoReclamo, idstatoReclamo, idstep, motivoReclamo, dettagli, reclamiSedi } = reclamo;
  Object.assign(stored, { idmotivoReclamo, idstatoReclamo, idstep, motivoReclamo, dettagli, aidFields });
  stored.reclamiSedi = reclamiSedi.map((link: Link) => ({
    ...link,
    idreclamo,
    idreclamiSede: link.idreclamiSede || nextId(call),
  }));
  return stored;
}

function save(call: Call, isNew: boolean) {
  const { idreclamo, idanagrafica } = call.body.reclamo;
  return envelope(resource(call, storeRequest(call, idreclamo, idanagrafica, isNew)));
}

/** The name of the file in a multipart body. */
export const fileNameIn = (body: string) => /filename="([^"]*)"/.exec(body)?.[1] ?? '';

export const feature: Feature = {
  types: `
    type RecordOfTicket { ragSoc: String }
    type Ticket {
      idreclamo: Int!
      applicationID: String
      isUpdatable: Boolean
      motivoReclamo: String
      dettagli: String
      datpmo: String
      descrizioneStato: String
      descrizioneStep: String
      descrizioneFornitore: String
      idanagraficaNavigation: RecordOfTicket
    }
    extend type Query {
      tickets(idanagrafica: [ID], applicationID: String, idcanaleIn: [Int], idfornitore: [Int],
        idstatoReclamo: [Int], sort: String, first: Int, offset: Int): [Ticket]
    }
  `,
  queries: {
    tickets: (
      args: {
        idanagrafica: string[];
        idstatoReclamo?: number[];
        sort?: string;
        first?: number;
        offset?: number;
      },
      { world, person },
    ) => {
      const rows = reclami(world)
        .all.filter(ownedBy(person))
        .filter(({ idanagrafica }) => args.idanagrafica.includes(String(idanagrafica)))
        .filter(({ idstatoReclamo }) => args.idstatoReclamo?.includes(idstatoReclamo) ?? true)
        .map((stored) => ({
          ...stored,
          applicationID: 'Halvio',
          isUpdatable: isUpdatable(stored),
          descrizioneStato: STATES[stored.idstatoReclamo],
          descrizioneStep: STEPS[stored.idstep ?? 0] ?? null,
          descrizioneFornitore: null,
          idanagraficaNavigation: {
            ragSoc: person.anagrafiche.find(({ idAnagrafica }) => idAnagrafica === stored.idanagrafica)
              ?.ragSoc,
          },
        }));
      return sortedPage(rows, args);
    },
  },
  routes: {
    'GET api/ticket/id': (call) => {
      void call.person;
      return envelope({ idReclamo: nextId(call) });
    },
    'POST api/ticket': (call) => save(call, true),
    'PUT api/ticket': (call) => save(call, false),
    'POST api/ticket/document': (call) => {
      ownRequest(call, call.query.get('idReclamo')).documents.push({
        documentDefinitionLogId: nextId(call),
        idMotiviReclamoDocumenti: Number(call.query.get('idMotiviReclamoDocumenti')),
        userDocumentName: fileNameIn(call.body),
      });
      return envelope({});
    },
    'DELETE api/ticket/document': (call) => {
      const stored = ownRequest(call, call.query.get('idReclamo'));
      stored.documents = stored.documents.filter(
        ({ documentDefinitionLogId }) =>
          documentDefinitionLogId !== Number(call.query.get('documentDefinitionLogId')),
      );
      return envelope({});
    },
    'GET api/ticket/document': ({ query }) => {
      const { operationData } = redeemFileToken(query.get('token'), 'ticket-document-download');
      const { idMotiviReclamoDocumenti } = JSON.parse(operationData);
      return pdfFile(`documento-${idMotiviReclamoDocumenti}.pdf`, ['Zanfor', 'Documento della richiesta']);
    },
    'GET api/ticket/:id': (call) => envelope(resource(call, ownRequest(call, call.params.id))),
    'GET api/anagrafica/:id/reclamo-fattura': (call) => {
      const wanted = Number(call.query.get('statoPagamento'));
      return envelope(
        ownInvoices(call)
          .filter(({ idanagrafica }) => String(idanagrafica) === call.params.id)
          .filter(
            ({ codiceStatoPagamento }) => wanted === 3 || (wanted === 1) === (codiceStatoPagamento === 1),
          ),
      );
    },
  },
};
