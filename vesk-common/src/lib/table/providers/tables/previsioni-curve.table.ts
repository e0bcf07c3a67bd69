import { curveSource } from './measure-columns';

export const generateTableConfig = () =>
  curveSource('[previsioni] curve-previsioni', {
    groupId: 'previsions',
    label: 'Previsioni',
    hours: {
      previsioni_orarie: { label: 'Previsioni orarie', prop: 'previsions', abstract: true, sortable: true },
    },
  });
