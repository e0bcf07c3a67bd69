import { SERVER } from '../back-to-app.ts';
import { monthsFromNow } from '../dates.ts';
import { type Feature, Refusal, envelope } from '../feature.ts';
import { perWorld } from '../world.ts';

/** The banner of a partner, which links to `url`. */
export const partner = perWorld('partner', () => ({
  isVisible: true,
  url: `${SERVER}/partner`,
}));

export const feature: Feature = {
  types: `
    type FatturaDigitale { tipoInvioFatturaDescrizione: String, valoreFlags: Int }
    type Anagrafica {
      idanagrafica: Int!
      cfisc: String
      piva: String
      ragSoc: String
      nome: String
      cognome: String
      fatturaDigitale: FatturaDigitale
    }
    extend type Query {
      anagrafica(idanagrafica: String!): Anagrafica
    }
  `,
  queries: {
    anagrafica: ({ idanagrafica }: { idanagrafica: string }, { person }) => {
      const record = person.anagrafiche.find(({ idAnagrafica }) => String(idAnagrafica) === idanagrafica);
      if (!record) {
        return null;
      }
      const { idAnagrafica, ragSoc, tipoPersona, fatturaDigitale } = record;
      const [cognome, nome] = tipoPersona === 'F' ? ragSoc.split(' ') : [null, null];
      return {
        idanagrafica: idAnagrafica,
        ragSoc,
        nome,
        cognome,
        cfisc: record.cfisc,
        piva: record.piva ?? null,
        fatturaDigitale: { ...fatturaDigitale, tipoInvioFatturaDescrizione: 'Via email' },
      };
    },
  },
  routes: {
    'GET api/anagrafica/aid-fields': () =>
      envelope([
        { fieldName: 'ScadenzaBonus', label: 'Scadenza bonus sociale', fieldType: 'datetime' },
        { fieldName: 'Segmento', label: 'Segmento', fieldType: 'nvarchar' },
      ]),
    'POST api/anagrafica/aid-fields/:id': ({ params, person }) => {
      const record = person.anagrafiche.find(({ idAnagrafica }) => String(idAnagrafica) === params.id);
      if (!record) {
        throw new Refusal({}, 403);
      }
      return envelope(
        record.tipoPersona === 'F'
          ? { ScadenzaBonus: monthsFromNow(6), Segmento: 'Domestico' }
          : { ScadenzaBonus: null, Segmento: 'Altri usi' },
      );
    },
    'GET api/tolvamo/': ({ world }) => partner(world),
  },
};
