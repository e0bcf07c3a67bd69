import { InfoVolturato } from '@vesk-common/adesione/models/adesione';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** The code of the supply, by which the server finds it. */
export const pointOf = ({ EE, GAS }: ContrattoAdesione) => (EE ? EE['Pod'] : GAS?.['Pdr']);

/**
 * What is known of a supply that somebody takes over. `coincidenzaSedi` tells whose address is the supply's: "LEG" for
 * that of the customer. Null where the server doesn't know it well enough.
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
