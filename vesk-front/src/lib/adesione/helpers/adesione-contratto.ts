import {
  AdesioneConfig,
  AdesioneParams,
  AdesioneSaveModel,
  StageAuth,
} from '@vesk-common/adesione/models/adesione';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** What the server keeps of a contract: its parts beside the offer that they belong to. */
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
    // The ids of several choices are one text there.
    ...(Array.isArray(channels) && {
      ContattoLegale: { ...ContattoLegale, CanaliContatto: channels.join(',') },
    }),
    IdAdesione: config?.adesione.idAdesione,
  };
}

/** The contract as it was saved. */
export function modelOf({ Contratto }: AdesioneSaveModel): ContrattoAdesione {
  const { IdAdesione, ...model } = Contratto;
  void IdAdesione;
  const { ContattoLegale } = model as ContrattoAdesione;
  const channels = ContattoLegale?.['CanaliContatto'];
  if (typeof channels === 'string') {
    const ids = channels.split(',').filter(Boolean).map(Number);
    return { ...model, ContattoLegale: { ...ContattoLegale, CanaliContatto: ids } } as ContrattoAdesione;
  }
  return model as ContrattoAdesione;
}

/** The query of a save. `isLast`: nothing follows it. */
export function GetAdesioneParams(
  { IdStage, Token }: StageAuth,
  stepIdx: number | null,
  isLast: boolean,
): AdesioneParams {
  return { IdStage, token: Token, stepIdx, isLast };
}
