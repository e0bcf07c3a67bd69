import {
  AdesioneConfig,
  AdesioneParams,
  AdesioneSaveModel,
  StageAuth,
} from '@vesk-common/adesione/models/adesione';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** The contract as the server stores it. */
export function GetAdesioneContratto(
  model: ContrattoAdesione,
  config: AdesioneConfig | null,
): Partial<AdesioneSaveModel['Contratto']> {
  const { ContattoLegale, Pagamento } = model;
  const channels = ContattoLegale?.['CanaliContatto'];
  return {
    ...model,
    // The customer may have registered a card, and then chosen another way to pay.
    ...(Pagamento &&
      !Pagamento['ConfermaPagamentoRicorrente'] && {
        Pagamento: { ...Pagamento, CartaDiCredito: undefined },
      }),
    // The server stores the ids as one text.
    ...(Array.isArray(channels) && {
      ContattoLegale: { ...ContattoLegale, CanaliContatto: channels.join(',') },
    }),
    IdAdesione: config?.adesione.idAdesione,
  };
}

/** All names in a contract that begin with a small letter, by the names that the server gives them. */
const SMALL_NAMES: Partial<Record<string, string>> = {
  Downloads: 'downloads',
  DownloadConfirms: 'downloadConfirms',
  Uploads: 'uploads',
  ActivateRecurringPayments: 'activateRecurringPayments',
  OfferSummarys: 'offerSummarys',
  Pdp1: 'pdp1',
  Opzionato: 'opzionato',
  Valore: 'valore',
};

function withSmallNames(record: object): Record<string, unknown> {
  const renamed = Object.entries(record).map(([name, value]) => [
    SMALL_NAMES[name] ?? name,
    value?.constructor === Object ? withSmallNames(value) : value,
  ]);
  return Object.fromEntries(renamed.filter(([, value]) => value !== null));
}

/** Reads a contract from the server. Null means that the server has no value, so the form may use its default value. */
export function modelOf({ Contratto }: AdesioneSaveModel): ContrattoAdesione {
  const { IdAdesione, ...model } = withSmallNames(Contratto);
  const { ContattoLegale } = model as ContrattoAdesione;
  const channels = ContattoLegale?.['CanaliContatto'];
  if (typeof channels === 'string') {
    const ids = channels.split(',').filter(Boolean).map(Number);
    return { ...model, ContattoLegale: { ...ContattoLegale, CanaliContatto: ids } } as ContrattoAdesione;
  }
  return model as ContrattoAdesione;
}

/** The query parameters of a save. `isLast` is true on the last step. */
export function GetAdesioneParams(
  { IdStage, Token }: StageAuth,
  stepIdx: number | null,
  isLast: boolean,
): AdesioneParams {
  return { IdStage, token: Token, stepIdx, isLast };
}
