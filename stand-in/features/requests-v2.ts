import { type Call, type Feature, Refusal, envelope } from '../feature.ts';
import { redeemFileToken } from '../file-tokens.ts';
import { ownedBy } from '../people.ts';
import { pdfFile } from '../pdf.ts';
import { perWorld } from '../world.ts';
import { type RequestType, configResource, findType, typeDefinition } from './request-types.ts';
import { type StoredRequest, fileNameIn, keep, nextNumber, ownRequest, resource } from './requests.ts';

type Papers = StoredRequest['documents'];

/** Papers of requests that are not stored yet, by the ids that were reserved for these. */
const reserved = perWorld('reserved-requests', (): Record<number, Papers> => ({}));

const offer = (idMotiviReclamoConfig: number, buttonLabel: string, description: string, more = {}) => ({
  idMotiviReclamoConfigNavigation: { idMotiviReclamoConfig },
  buttonLabel,
  description,
  oggettoDefault: null,
  descrizioneDefault: null,
  smsText: 'Il tuo codice Zanfor è {otp}',
  salvaBozzaEnabled: true,
  customMessage: null,
  ...more,
});

/** What the app offers under "Assistenza". */
const offers = perWorld('request-offers', () => ({
  all: [
    offer(319, 'Chiedi informazioni', 'Hai una domanda? Scrivici: rispondiamo entro due giorni lavorativi.'),
    offer(322, 'Invia un reclamo', 'Qualcosa non va con la tua fornitura?', {
      customMessage: '<p>Per un <strong>guasto in corso</strong> chiama il tuo distributore.</p>',
    }),
    offer(321, 'Chiedi chiarimenti su una bolletta', ''),
    offer(331, 'Cambia come ricevi le bollette', 'Bollette e pagamenti', { salvaBozzaEnabled: false }),
    offer(332, "Attiva l'addebito diretto", ''),
    offer(333, "Cambia l'indirizzo di fatturazione", ''),
    offer(334, 'Comunica la nuova residenza', 'I tuoi dati'),
    offer(335, 'Cambia la carica mensile', ''),
  ],
}));

const complete = (type: RequestType, stored: unknown) =>
  envelope({
    reclamoResourceWithConfig: stored,
    motiviReclamoConfigResource: configResource(type),
    motiviReclamoConfigurable: typeDefinition(type),
  });

/** The papers of a stored request or, while it is being created, those under its reserved id. */
function papersOf(call: Call): Papers {
  const { world, params, query } = call;
  if (query.get('isCreation') !== 'true') {
    return ownRequest(call, params.id).documents;
  }
  const papers = reserved(world)[Number(params.id)];
  if (!papers) {
    throw new Refusal({ notFound: true }, 404);
  }
  return papers;
}

function slotOf({ world }: Call, documentDefinitionId: number): number {
  const slots = (type: RequestType) => type.config?.motiviReclamoDocumenti ?? [];
  const isWanted = (slot: { documentDefinitionId: number }) =>
    slot.documentDefinitionId === documentDefinitionId;
  return slots(findType(world, (type) => slots(type).some(isWanted))).find(isWanted)!
    .idMotiviReclamoDocumenti;
}

/** The requests of the phone app: the same ones as on web pages, through calls of their own. */
export const feature: Feature = {
  routes: {
    'GET api/motivireclamo/widget-configs/mobile-app': ({ world, person }) => {
      void person;
      return envelope(offers(world).all);
    },
    'GET api/v2/tickets/new': ({ world, person, query }) => {
      if (!ownedBy(person)({ idanagrafica: Number(query.get('idAnagrafica')) })) {
        throw new Refusal({}, 403);
      }
      const id = Number(query.get('idMotiviReclamoConfig'));
      return complete(
        findType(world, (type) => type.idMotiviReclamoConfig === id),
        null,
      );
    },
    'GET api/v2/tickets/:id': (call) => {
      const stored = ownRequest(call, call.params.id);
      const type = findType(call.world, ({ idMotivoReclamo }) => idMotivoReclamo === stored.idmotivoReclamo);
      return complete(type, resource(call, stored));
    },
    'POST api/v2/tickets/id': (call) => {
      void call.person;
      const ticketId = nextNumber(call);
      reserved(call.world)[ticketId] = [];
      return envelope({ ticketId });
    },
    'POST api/v2/tickets': (call) => {
      const idreclamo = call.body.reclamo.idreclamo || nextNumber(call);
      const stored = keep(call, idreclamo, Number(call.query.get('idAnagrafica')), true);
      stored.documents = reserved(call.world)[idreclamo] ?? [];
      delete reserved(call.world)[idreclamo];
      return envelope(resource(call, stored));
    },
    'POST api/v2/tickets/:id': (call) =>
      envelope(
        resource(call, keep(call, Number(call.params.id), Number(call.query.get('idAnagrafica')), false)),
      ),
    'POST api/v2/tickets/:id/documents': (call) => {
      const paper = {
        documentDefinitionLogId: nextNumber(call),
        idMotiviReclamoDocumenti: slotOf(call, Number(call.query.get('documentDefinitionId'))),
        userDocumentName: fileNameIn(call.body),
      };
      papersOf(call).push(paper);
      return envelope(paper);
    },
    'DELETE api/v2/tickets/:id/documents/:paper': (call) => {
      const papers = papersOf(call);
      const at = papers.findIndex(
        ({ documentDefinitionLogId }) => documentDefinitionLogId === Number(call.params.paper),
      );
      if (at < 0) {
        throw new Refusal({ notFound: true }, 404);
      }
      papers.splice(at, 1);
      return envelope({});
    },
    'GET api/v2/tickets/:id/documents/:paper': ({ query, params }) => {
      redeemFileToken(query.get('token'), 'ticket-uploaded-document-download');
      return pdfFile(`documento-${params.paper}.pdf`, ['Zanfor', 'Documento caricato']);
    },
    'GET api/v2/tickets/attachments/:id': ({ query, params }) => {
      redeemFileToken(query.get('token'), 'ticket-attachment-download');
      return pdfFile(`allegato-${params.id}.pdf`, ['Zanfor', 'Allegato della richiesta']);
    },
  },
};
