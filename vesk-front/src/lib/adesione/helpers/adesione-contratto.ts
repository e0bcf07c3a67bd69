import {
  AdesioneConfig,
  AdesioneParams,
  AdesioneSaveModel,
  StageAuth,
} from '@vesk-common/adesione/models/adesione';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** What the server keeps of a contract: its parts beside the offer that they belong to. */
export function GetAdesioneContratto(model: ContrattoAdesione, config: AdesioneConfig | null): object {
  return { ...model, IdAdesione: config?.adesione.idAdesione };
}

/** The contract as it was saved. */
export function modelOf({ Contratto }: AdesioneSaveModel): ContrattoAdesione {
  const { IdAdesione, ...model } = Contratto;
  void IdAdesione;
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
