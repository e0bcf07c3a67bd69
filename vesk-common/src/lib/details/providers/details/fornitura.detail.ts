import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(): DetailSourceConfig {
  const isUtility = (code: string) => (fornitura?: { utility?: string }) => fornitura?.utility === code;

  return detailSource('[fornitura] dettaglio', [
    {
      groupId: 'contratto',
      label: 'Dati contratto',
      fields: [
        { fieldRef: 'sedefornitura', label: 'Sede di Fornitura', prop: 'sedeFornitura' },
        { fieldRef: 'dataattivazione', label: 'Data di Attivazione', prop: 'dataAttivazione' },
        { fieldRef: 'btnTicketModificaDatiFatturazione', label: 'Custom', prop: 'pdp' },
      ],
    },
    {
      groupId: 'scheda_ee',
      label: 'Dati tecnici energia',
      fields: [{ fieldRef: 'pod', label: 'POD', prop: 'pdp', showFn: isUtility('EE') }],
    },
    {
      groupId: 'scheda_gas',
      label: 'Dati tecnici gas',
      fields: [{ fieldRef: 'pdr', label: 'PDR', prop: 'pdp', showFn: isUtility('GAS') }],
    },
  ]);
}
