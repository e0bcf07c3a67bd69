import { type Call, type Feature, Refusal, envelope } from '../feature.ts';
import { redeemFileToken } from '../file-tokens.ts';
import { ownedBy } from '../people.ts';
import { pdfFile } from '../pdf.ts';
import { perWorld } from '../world.ts';
import { type RequestType, configResource, findType, typeDefinition } from './request-types.ts';
import { type StoredRequest, fileNameIn, storeRequest, nextId, ownRequest, resource } from './requests.ts';

type Documents = StoredRequest['documents'];

/** Documents of new requests that are not stored yet, by the ids that were reserved for the requests. */
const reserved = perWorld('reserved-requests', (): Record<number, Documents> => ({}));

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

/** The types of request that the app offers under "Assistenza". */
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

const withSettings = (type: RequestType, stored: unknown) =>
  envelope({
    reclamoResourceWithConfig: stored,
    motiviReclamoConfigResource: configResource(type),
    motiviReclamoConfigurable: typeDefinition(type),
  });

/** The documents of a stored request, or those under the reserved id of a new one. */
function documentsOf(call: Call): Documents {
  const { world, params, query } = call;
  if (query.get('isCreation') !== 'true') {
    return ownRequest(call, params.id).documents;
  }
  const documents = reserved(world)[Number(params.id)];
  if (!documents) {
    throw new Refusal({ notFound: true }, 404);
  }
  return documents;
}

function slotOf({ world }: Call, documentDefinitionId: number): number {
  const slots = (type: RequestType) => type.config?.motiviReclamoDocumenti ?? [];
  const isWanted = (slot: { documentDefinitionId: number }) =>
    slot.documentDefinitionId === documentDefinitionId;
  return slots(findType(world, (type) => slots(type).some(isWanted))).find(isWanted)!
    .idMotiviReclamoDocumenti;
}

/** Requests of the phone app. Web pages read and send the same requests with the calls in `requests.ts`. */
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
      return withSettings(
        findType(world, (type) => type.idMotiviReclamoConfig === id),
        null,
      );
    },
    'GET api/v2/tickets/:id': (call) => {
      const stored = ownRequest(call, call.params.id);
      const type = findType(call.world, ({ idMotivoReclamo }) => idMotivoReclamo === stored.idmotivoReclamo);
      return withSettings(type, resource(call, stored));
    },
    'POST api/v2/tickets/id': (call) => {
      void call.person;
      const ticketId = nextId(call);
      reserved(call.world)[ticketId] = [];
      return envelope({ ticketId });
    },
    'POST api/v2/tickets': (call) => {
      const idreclamo = call.body.reclamo.idreclamo || nextId(call);
      const stored = storeRequest(call, idreclamo, Number(call.query.get('idAnagrafica')), true);
      stored.documents = reserved(call.world)[idreclamo] ?? [];
      delete reserved(call.world)[idreclamo];
      return envelope(resource(call, stored));
    },
    'POST api/v2/tickets/:id': (call) =>
      envelope(
        resource(
          call,
          storeRequest(call, Number(call.params.id), Number(call.query.get('idAnagrafica')), false),
        ),
      ),
    'POST api/v2/tickets/:id/documents': (call) => {
      const document = {
        documentDefinitionLogId: nextId(call),
        idMotiviReclamoDocumenti: slotOf(call, Number(call.query.get('documentDefinitionId'))),
        userDocumentName: fileNameIn(call.body),
      };
      documentsOf(call).push(document);
      return envelope(document);
    },
    'DELETE api/v2/tickets/:id/documents/:document': (call) => {
      const documents = documentsOf(call);
      const index = documents.findIndex(
        ({ documentDefinitionLogId }) => documentDefinitionLogId === Number(call.params.document),
      );
      if (index < 0) {
        throw new Refusal({ notFound: true }, 404);
      }
      documents.splice(index, 1);
      return envelope({});
    },
    'GET api/v2/tickets/:id/documents/:document': ({ query, params }) => {
      redeemFileToken(query.get('token'), 'ticket-uploaded-document-download');
      return pdfFile(`documento-${params.document}.pdf`, ['Zanfor', 'Documento caricato']);
    },
    'GET api/v2/tickets/attachments/:id': ({ query, params }) => {
      redeemFileToken(query.get('token'), 'ticket-attachment-download');
      return pdfFile(`allegato-${params.id}.pdf`, ['Zanfor', 'Allegato della richiesta']);
    },
  },
};
