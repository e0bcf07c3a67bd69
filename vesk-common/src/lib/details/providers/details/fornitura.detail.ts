import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(): DetailSourceConfig {
  const isUtility = (code: string) => (fornitura?: { utility?: string }) => fornitura?.utility === code;

  return detailSource('[fornitura] dettaglio', [
    {
      groupId: 'contratto',
      label: 'Dati contratto',
      fields: {
        sedefornitura: { label: 'Sede di Fornitura', prop: 'sedeFornitura' },
        dataattivazione: { label: 'Data di Attivazione', prop: 'dataAttivazione' },
        btnTicketModificaDatiFatturazione: { label: 'Custom', prop: 'pdp' },
      },
    },
    {
      groupId: 'scheda_ee',
      label: 'Dati tecnici energia',
      fields: { pod: { label: 'POD', prop: 'pdp', showFn: isUtility('EE') } },
    },
    {
      groupId: 'scheda_gas',
      label: 'Dati tecnici gas',
      fields: { pdr: { label: 'PDR', prop: 'pdp', showFn: isUtility('GAS') } },
    },
  ]);
}
