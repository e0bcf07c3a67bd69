import { nonEmpty } from '@qor/core/is-empty';
import { InfoVolturato } from '@vesk-common/adesione/models/adesione';
import { AdesioneState, ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** The code of the supply: POD for electricity, PDR for gas. */
export const supplyCodeOf = ({ EE, GAS }: ContrattoAdesione) => EE?.['Pod'] || GAS?.['Pdr'];

/**
 * The server's data about the supplies in the contract. A contract has only one address: if the server knows that of both
 * supplies, this is the address of the gas supply.
 */
export const transferDataOf = ({ model, transferData }: AdesioneState): ContrattoAdesione => ({
  ...transferData[String(model.EE?.Pod)],
  ...transferData[String(model.GAS?.Pdr)],
});

/**
 * The server's data about a supply that the customer takes over, as values of the contract. `coincidenzaSedi` tells
 * which address they fill in: "LEG" the customer's, any other value the supply's own. Values that the server lacks are
 * left out, because the template may have default values. Null if the server lacks the supply or the address.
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
    model['EE'] = nonEmpty({
      EnergiaAnno: puntoEnergia.energiaAnno,
      PotenzaDisponibile: puntoEnergia.potDis,
      PotenzaImpegnataLibero: puntoEnergia.potImp,
      IdTensione: puntoEnergia.ideneTensione,
    });
  }
  if (puntoGas) {
    model['GAS'] = nonEmpty({
      GasAnno: puntoGas.gasAnno,
      IdGasCategoriaUso: puntoGas.idGasCategoriaUso,
      IdTipoAllocazione: puntoGas.idTipoAllocazione,
    });
  }
  if (coincidenzaSedi && sedeFornitura) {
    const { cap, civico, idDug, nazione, provincia, idComune, toponimo } = sedeFornitura;
    model[coincidenzaSedi === 'LEG' ? 'SedeLegale' : 'SedeFornitura'] = nonEmpty({
      Cap: cap,
      Civico: civico,
      IdDug: idDug,
      Luogo: idComune ? [nazione, provincia, idComune].join('|') : null,
      Toponimo: toponimo,
    });
  }
  return model;
}
