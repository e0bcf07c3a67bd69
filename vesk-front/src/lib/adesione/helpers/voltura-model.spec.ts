/*
 * Checks how the server's answer about a supply becomes values of the contract. The constants pair
 * what the server sends with what the contract should then contain, and the rows vary which parts
 * are present and which address is asked for.
 */
import { InfoVolturato } from '@vesk-common/adesione/models/adesione';
import { volturaModel } from './voltura-model';

const sedeFornitura = {
  cap: '37100',
  civico: '3',
  idDug: 1,
  nazione: 'IT',
  provincia: 'VR',
  idComune: 1015859,
  toponimo: 'Roma',
};
const address = { Cap: '37100', Civico: '3', IdDug: 1, Luogo: 'IT|VR|1015859', Toponimo: 'Roma' };
const puntoEnergia = { energiaAnno: 2700, potDis: 3.3, potImp: 3, ideneTensione: 1 };
const puntoGas = { gasAnno: 900, idGasCategoriaUso: 2, idTipoAllocazione: 4 };

// The first row has gas data and an address, so `esito: false` alone must lead to null. In the
// last one the missing address discards the gas data too. `X` is just a code other than `LEG`.
it.each<[string, InfoVolturato, string | null, object | null]>([
  ['nothing for an unknown supply', { esito: false, puntoGas, sedeFornitura }, 'LEG', null],
  [
    'both supplies, and no address if none is needed',
    { esito: true, puntoEnergia, puntoGas, sedeFornitura },
    null,
    {
      EE: { EnergiaAnno: 2700, PotenzaDisponibile: 3.3, PotenzaImpegnataLibero: 3, IdTensione: 1 },
      GAS: { GasAnno: 900, IdGasCategoriaUso: 2, IdTipoAllocazione: 4 },
    },
  ],
  ["the customer's address", { esito: true, sedeFornitura }, 'LEG', { SedeLegale: address }],
  ["the supply's own address", { esito: true, sedeFornitura }, 'X', { SedeFornitura: address }],
  ['nothing without the address', { esito: true, puntoGas }, 'X', null],
])('the server fills in %s', (_, info, coincidenzaSedi, model) => {
  expect(volturaModel(info, coincidenzaSedi)).toEqual(model);
});
