import { InfoVolturato } from '@vesk-common/adesione/models/adesione';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** The code of the supply: POD for electricity, PDR for gas. */
export const supplyCodeOf = ({ EE, GAS }: ContrattoAdesione) => (EE ? EE['Pod'] : GAS?.['Pdr']);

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
      Luogo: [nazione, provincia, idComune].join('|'),
      Toponimo: toponimo,
    };
  }
  return model;
}
