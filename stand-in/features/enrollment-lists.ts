import type { Feature } from '../feature.ts';
import { TOWNS } from './request-addresses.ts';

/** A handler that lists these texts with ids from 1 on. `id` and `text` name the members of each row. */
const numbered = (id: string, text: string, texts: string[]) => () =>
  texts.map((value, index) => ({ [id]: index + 1, [text]: value }));

/** Their ids consist of country, province and number. */
const towns = TOWNS.map(({ name, province, postcodes }, index) => ({
  id: `IT|${province}|${index + 1}`,
  descrizione: name,
  postcodes,
}));
const countries = [
  { id: 'FR|EE|901', descrizione: 'FRANCIA' },
  { id: 'DE|EE|902', descrizione: 'GERMANIA' },
  { id: 'RO|EE|903', descrizione: 'ROMANIA' },
];

export const townWith = (name: string) => towns.find(({ descrizione }) => descrizione === name) ?? towns[0];

const DISTRIBUTORS = ['Reti Emilia', 'Reti del Secchia'];
const SUPPLIERS = ['Energia Padana', 'Lume', 'Servizio di maggior tutela'];

const PAYMENTS = [
  { idtipoPagamento: 1, descrizione: 'Bollettino postale', idmetodo: 2, isRecurrent: 0 },
  { idtipoPagamento: 3, descrizione: 'Addebito diretto SEPA', idmetodo: 1, isRecurrent: 0 },
  { idtipoPagamento: 4, descrizione: 'Carta di credito', idmetodo: 3, isRecurrent: 1 },
];

/** Lists of choices for contracts. Those that requests need too are in `request-addresses.ts`. */
export const feature: Feature = {
  routes: {
    'GET api/lookup/atecue': numbered('id', 'description', ['Abitazione', 'Commercio', 'Artigianato']),
    'GET api/lookup/frequenze-pagamento': numbered('id', 'description', ['Mensile', 'Bimestrale']),

    /** Finds towns by a part of their name, or a stored town by its number. */
    'GET api/geography/comuni': ({ query }) => {
      const wanted = (query.get('nome') ?? '').toUpperCase();
      const places = query.get('includiStati') === 'true' ? [...towns, ...countries] : towns;
      return places
        .filter(({ id, descrizione }) => descrizione.includes(wanted) || id.endsWith(`|${wanted}`))
        .map(({ id, descrizione }) => ({ id, descrizione }));
    },
    'GET api/geography/comuni/:town/caps': ({ params }) =>
      (towns[Number(params.town) - 1]?.postcodes ?? []).map((idCap) => ({ idCap, descrizione: idCap })),

    'GET api/anagrafica/forme-giuridiche': () => [
      { idAnaForma: 'PF', sigla: '', descrizione: 'Persona fisica' },
      { idAnaForma: 'SRL', sigla: 'S.r.l.', descrizione: 'Società a responsabilità limitata' },
      { idAnaForma: 'PA', sigla: 'P.A.', descrizione: 'Pubblica amministrazione' },
    ],

    'GET api/scheda-tecnica/ee/distributori': numbered('idDistributore', 'descrizione', DISTRIBUTORS),
    'GET api/scheda-tecnica/ee/fornitori': numbered('idFornitore', 'descrizione', SUPPLIERS),
    'GET api/scheda-tecnica/ee/tensioni': numbered('iDeneTensione', 'valore', ['220 V', '380 V', '15 kV']),
    /** Each town has one distributor. */
    'GET api/scheda-tecnica/gas/distributori': ({ query }) => {
      const index = Number(query.get('codCom')) % DISTRIBUTORS.length;
      return [{ idDistributore: index + 1, descrizione: `${DISTRIBUTORS[index]} Gas` }];
    },
    'GET api/scheda-tecnica/gas/fornitori': numbered('idFornitore', 'descrizione', SUPPLIERS),
    'GET api/scheda-tecnica/gas/classificazioni-pdr': numbered('idClassificazione', 'descrizione', [
      'Domestico',
      'Condominio',
    ]),
    'GET api/scheda-tecnica/gas/giorni-uso': numbered('idGasClassePrelievo', 'descrizione', [
      '7 giorni',
      '6 giorni',
      '5 giorni',
    ]),
    'GET api/scheda-tecnica/gas/categorie-uso': numbered('idGasCategoriaUso', 'descrizione', [
      'Riscaldamento',
      'Cottura e acqua calda',
    ]),

    'GET api/voltura/tipi-voltura': () => [
      { idTipoVoltura: 1, descrizione: 'Acquisto o affitto', isDom: true, isBiz: true },
      { idTipoVoltura: 2, descrizione: 'Eredità', isDom: true, isBiz: false },
      { idTipoVoltura: 3, descrizione: 'Fusione di società', isDom: false, isBiz: true },
    ],

    'GET api/pagamenti/tipi-pagamento': () => PAYMENTS,
    'GET api/pagamenti/tipi-pagamento-in-common': () =>
      PAYMENTS.map(({ idtipoPagamento, descrizione }) => ({ idtipoPagamento, descrizione })),
  },
};
