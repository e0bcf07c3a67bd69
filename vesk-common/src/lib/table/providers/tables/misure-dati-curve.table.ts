import { curveSource } from './measure-columns';

/** The name of the column that stands for those of a day's hours. */
export const MISURE_ORARIE_QUARTORARIE = 'misure_orarie_quartorarie';

export const generateTableConfig = () =>
  curveSource('[misure-elettriche] dati-misure', {
    groupId: 'misura',
    label: 'Misura',
    hours: {
      [MISURE_ORARIE_QUARTORARIE]: {
        label: 'Misure orarie / quartorarie',
        prop: 'measurements',
        abstract: true,
        sortable: true,
      },
    },
  });
