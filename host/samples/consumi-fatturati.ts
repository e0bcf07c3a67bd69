import { Samples } from './sample';

export const consumiFatturati: Samples = {
  'zel-month-year-picker': { inputs: { placeholder: 'Dal mese' } },
  'zel-sedi-picker': {
    inputs: {
      sedi: [
        { idSede: 1, indirizzo: 'Via Giuseppe Garibaldi 145/b', localita: "Reggio nell'Emilia" },
        { idSede: 2, indirizzo: 'Piazza Santa Maria Maggiore 7', localita: "Castelnovo ne' Monti" },
      ],
    },
  },
};
