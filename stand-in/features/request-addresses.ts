import type { Feature } from '../feature.ts';
import { ownedBy } from '../people.ts';
import { perWorld } from '../world.ts';
import { STREETS, sedi } from './sites.ts';

interface Town {
  name: string;
  province: string;
  postcodes: string[];
  hamlets?: string[];
}

export const TOWNS: Town[] = [
  { name: 'CARPI', province: 'MO', postcodes: ['41012'], hamlets: ['FOSSOLI', 'MIGLIARINA'] },
  { name: 'MODENA', province: 'MO', postcodes: ['41121', '41122', '41123'] },
  { name: 'SASSUOLO', province: 'MO', postcodes: ['41049'] },
  { name: "CASTELNOVO NE' MONTI", province: 'RE', postcodes: ['42035'], hamlets: ['FELINA'] },
  { name: 'CORREGGIO', province: 'RE', postcodes: ['42015'] },
  {
    name: "REGGIO NELL'EMILIA",
    province: 'RE',
    postcodes: ['42121', '42122', '42123', '42124'],
    hamlets: ['MASSENZATICO', 'RIVALTA'],
  },
];

const PROVINCES = { RE: 'REGGIO EMILIA', MO: 'MODENA' };

const named = (names: string[]) => names.map((name) => ({ id: name, description: name }));

export const deliveryModes = perWorld('delivery-modes', () => ({
  all: [
    { idTipoInvioFattura: 11, valoreFlags: 1, descrizione: 'Via email', hasEmail: true, visibile: true },
    { idTipoInvioFattura: 12, valoreFlags: 2, descrizione: 'Cartacea', hasEmail: false, visibile: true },
    {
      idTipoInvioFattura: 13,
      valoreFlags: 3,
      descrizione: 'Cartacea e via email',
      hasEmail: true,
      visibile: true,
    },
    { idTipoInvioFattura: 14, valoreFlags: 4, descrizione: 'Via fax', hasEmail: false, visibile: false },
    { idTipoInvioFattura: 15, valoreFlags: 99, descrizione: 'Nessuna', hasEmail: false, visibile: true },
  ],
}));

export const feature: Feature = {
  routes: {
    'GET api/lookup/provinces': () =>
      Object.entries(PROVINCES).map(([id, description]) => ({ id, description })),
    'GET api/lookup/comuni/:province': ({ params }) =>
      named(
        TOWNS.filter(({ province }) => province.toLowerCase() === params.province).map(({ name }) => name),
      ),
    'GET api/lookup/cap': () =>
      TOWNS.flatMap(({ name, postcodes }) => postcodes.map((description) => ({ id: name, description }))),
    'GET api/lookup/frazioni/:province': ({ query }) =>
      named(TOWNS.find(({ name }) => name.toLowerCase() === query.get('localita'))?.hamlets ?? []),
    'GET api/lookup/tipo-indirizzi': () =>
      STREETS.map((description, index) => ({ id: index + 1, description })),
    'GET api/anagrafica/tipi-invio-fattura': ({ world }) => deliveryModes(world).all,
    // Leaves out sites at the billing site's address, because their bills go there already.
    'GET api/anagrafica/:id/sedi-fornitura-non-associate': ({ params, person, query, world }) => {
      const own = sedi(world).all.filter(ownedBy(person));
      const billingSite = own.find(({ idsede }) => String(idsede) === query.get('idSede'));
      return own
        .filter(({ idanagrafica }) => String(idanagrafica) === params.id)
        .filter(({ idtipiSede }) => ['5', '6'].includes(idtipiSede))
        .filter(({ indirizzo }) => indirizzo !== billingSite?.indirizzo)
        .map(({ idsede, tipiSede, indirizzo, localita }) => ({
          idSede: idsede,
          descrizione: `${tipiSede}: ${indirizzo}, ${localita}`,
        }));
    },
  },
};
