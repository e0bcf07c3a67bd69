import { choiceKey } from '@qor/select/list-item';
import { InfoVolturato } from '@vesk-common/adesione/models/adesione';
import { AdesioneState, ContrattoAdesione } from '../stores/adesione-store/adesione.models';

export const isEmpty = (value: unknown) => value === null || value === undefined || value === '';

/** The code of the supply: POD for electricity, PDR for gas. */
export const supplyCodeOf = ({ EE, GAS }: ContrattoAdesione) => EE?.['Pod'] || GAS?.['Pdr'];

/** True if a field has the server's value about the supply. `SedeLegale` is always the customer's own. */
export function isFromTransfer({ model, transferData }: AdesioneState, entity: string, field: string) {
  const known = transferData[entity]?.[field];
  const value = model[entity]?.[field];
  return entity !== 'SedeLegale' && !isEmpty(value) && choiceKey(known) === choiceKey(value);
}

/**
 * The server's data about a supply that the customer takes over, as values of the contract. `coincidenzaSedi` tells
 * which address they fill in: "LEG" the customer's, any other value the supply's own. Null if the server lacks the
 * supply or the address.
 */
export function volturaModel(
  { esito, puntoEnergia, puntoGas, sedeFornitura }: InfoVolturato,
  coincidenzaSedi?: string | null,
): ContrattoAdesione | null {
  if (!esito || (coincidenzaSedi && !sedeFornitura)) {
    return null;
  }
  const model: ContrattoAdesione = {};
  if (puntoEnergia) {
    model['EE'] = {
      EnergiaAnno: puntoEnergia.energiaAnno,
      PotenzaDisponibile: puntoEnergia.potDis,
      PotenzaImpegnataLibero: puntoEnergia.potImp,
      IdTensione: puntoEnergia.ideneTensione,
    };
  }
  if (puntoGas) {
    model['GAS'] = {
      GasAnno: puntoGas.gasAnno,
      IdGasCategoriaUso: puntoGas.idGasCategoriaUso,
      IdTipoAllocazione: puntoGas.idTipoAllocazione,
    };
  }
  if (coincidenzaSedi && sedeFornitura) {
    const { cap, civico, idDug, nazione, provincia, idComune, toponimo } = sedeFornitura;
    model[coincidenzaSedi === 'LEG' ? 'SedeLegale' : 'SedeFornitura'] = {
      Cap: cap,
      Civico: civico,
      IdDug: idDug,
      Luogo: idComune ? [nazione, provincia, idComune].join('|') : null,
      Toponimo: toponimo,
    };
  }
  return model;
}
