import { curveSource } from './measure-columns';

/** Name of the placeholder for the columns of a day's hours or quarters of an hour. */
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
