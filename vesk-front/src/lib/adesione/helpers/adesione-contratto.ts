import { AdesioneConfig, AdesioneSaveModel, StageAuth } from '@vesk-common/adesione/models/adesione';
import { SaveParams } from '../stores/adesione-store/adesione.actions';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** What the server keeps of a contract: its parts beside the offer that they belong to. */
export function GetAdesioneContratto(
  model: ContrattoAdesione,
  config: AdesioneConfig | null,
): AdesioneSaveModel['Contratto'] {
  return { ...model, IdAdesione: config?.adesione.idAdesione };
}

/** The contract as it was saved. */
export function modelOf({ Contratto }: AdesioneSaveModel): ContrattoAdesione {
  const model = { ...Contratto };
  delete model.IdAdesione;
  return model as ContrattoAdesione;
}

/** The query of a save. `isLast`: nothing follows it. */
export function GetAdesioneParams(
  { IdStage, Token }: StageAuth,
  stepIdx: number | null,
  isLast: boolean,
): SaveParams {
  return { IdStage, token: Token, stepIdx, isLast };
}
