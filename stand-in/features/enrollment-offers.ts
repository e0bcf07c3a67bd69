import type { AdesioneConfig } from '../../vesk-common/src/lib/adesione/models/adesione.ts';
import { TipoIndicizzazione } from '../../vesk-common/src/lib/adesione/models/prezzi-prodotto.ts';
import { householdTemplate } from '../contract-template.ts';
import { type Feature, Refusal } from '../feature.ts';
import { issueFileToken, redeemFileToken } from '../file-tokens.ts';
import { pdfFile } from '../pdf.ts';

/** Offers by token. The address of an offer's page contains the token. */
const OFFERS: Record<string, AdesioneConfig> = {
  'casa-prezzo-fisso': offer(501, 'casa-prezzo-fisso', {
    twinToken: 'casa-prezzo-variabile',
    twinTokenButtonLabel: 'Preferisco il prezzo variabile',
  }),
  'casa-prezzo-variabile': offer(502, 'casa-prezzo-variabile', {
    twinToken: 'casa-prezzo-fisso',
    twinTokenButtonLabel: 'Preferisco il prezzo fisso',
  }),
  /** The customer signs this contract on another company's page, after the last step. */
  'casa-firma-digitale': offer(503, 'casa-firma-digitale'),
};

function offer(
  idAdesione: number,
  token: string,
  twin: Partial<AdesioneConfig['adesione']> = {},
): AdesioneConfig {
  const isFixed = token !== 'casa-prezzo-variabile';
  const kind = isFixed ? 'Prezzo Fisso' : 'Prezzo Variabile';
  return {
    adesione: {
      idAdesione,
      token,
      adesioneProdotti: [
        {
          idProdottoEE: isFixed ? 31 : 32,
          idProdottoGAS: isFixed ? 41 : 42,
          idProdottoEENavigation: { descrINFattura: `Luce Casa ${kind}` },
          idProdottoGASNavigation: { descrINFattura: `Gas Casa ${kind}` },
        },
      ],
      ...twin,
    },
    vociProdotto: {
      vociEE: [
        {
          idProdottiVoceCnt: 61,
          descrizione: 'Energia verde',
          tooltip: 'Tutta la tua energia viene da fonti rinnovabili: 1 € al mese.',
          valore: 1,
        },
        { idProdottiVoceCnt: 62, descrizione: 'Assistenza elettricista', tooltip: null, valore: 2.5 },
      ],
      vociGAS: [{ idProdottiVoceCnt: 63, descrizione: 'Controllo caldaia', tooltip: null, valore: 4 }],
    },
    template: householdTemplate(token, token === 'casa-firma-digitale'),
  };
}

const { Fissa, Variabile } = TipoIndicizzazione;

/** Prices by product id. */
const PRICES: Record<string, object> = {
  31: {
    indicizzazione: Fissa,
    prezzoF1: 0.1,
    prezzoF2: 0.09,
    prezzoF3: 0.08,
    prezzoScontoCarica: 0.01,
    prezzoScontoOnline: 0.005,
  },
  32: { indicizzazione: Variabile, prezzoF0: 0.012, prezzoScontoCarica: 0.01 },
  41: { indicizzazione: Fissa, prezzoSmc: 0.45, prezzoScontoCarica: 0.03, prezzoScontoOnline: 0.02 },
  42: { indicizzazione: Variabile, prezzoSmc: 0.08 },
};

function orNotFound<T>(found: T | undefined): T {
  if (!found) {
    throw new Refusal({ notFound: true }, 404);
  }
  return found;
}

export const offerWith = (idAdesione: unknown): AdesioneConfig =>
  orNotFound(Object.values(OFFERS).find(({ adesione }) => adesione.idAdesione === Number(idAdesione)));

export const feature: Feature = {
  routes: {
    'GET api/contracts/tokens/:offer': ({ params }) => orNotFound(OFFERS[params.offer]),
    'GET api/contracts/product-prices/:id': ({ params }) => orNotFound(PRICES[params.id]),
    'GET api/contracts/qelmo-tracking': () => ({}),

    /** Visitors can read attachments without a sign-in. */
    'POST api/authorization/zelk-auth-operation-token': (call) => {
      const { clientId, fingerprint, operationType, operationData } = call.body;
      if (!clientId || !fingerprint) {
        throw new Refusal({ invalidClient: true });
      }
      return issueFileToken({ call, operationType, operationData });
    },
    'GET api/contracts/tokens/:offer/attachments/:id': ({ params, query }) => {
      const { operationData } = redeemFileToken(query.get('token'), 'zelk-attachment-download');
      const { label = '' } = orNotFound(OFFERS[params.offer]?.template.downloads?.[params.id]);
      if (operationData !== `${params.offer}:${params.id}`) {
        throw new Refusal({}, 403);
      }
      return pdfFile(label, ['Zanfor', label.replace('.pdf', '')]);
    },
  },
};
