import { curveSource } from './measure-columns';

/** Name of the placeholder for the columns of a day's hours. */
export const PREVISIONI_ORARIE = 'previsioni_orarie';

export const generateTableConfig = () =>
  curveSource('[previsioni] curve-previsioni', {
    groupId: 'previsions',
    label: 'Previsioni',
    hours: {
      [PREVISIONI_ORARIE]: { label: 'Previsioni orarie', prop: 'previsions', abstract: true, sortable: true },
    },
  });
