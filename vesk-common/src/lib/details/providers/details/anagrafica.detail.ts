/*
 * Describes the detail of a customer, with tax numbers that show depending on the record. The
 * second group has no fields of its own, so its card stays hidden unless a screen moves a field
 * there by replacing its `groupId`.
 */
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

interface Anagrafica {
  cfisc?: string | null;
  piva?: string | null;
}

export function generateDetailConfig(): DetailSourceConfig {
  return detailSource('[anagrafica] dettaglio', [
    {
      groupId: 'anagrafica',
      label: 'Anagrafica',
      fields: {
        idanagrafica: { label: 'Codice cliente' },
        ragsoc: { label: 'Cliente', prop: 'ragSoc' },
        nome: { label: 'Nome' },
        cognome: { label: 'Cognome' },
        tipoInvioFattura: {
          label: 'Tipo invio fattura',
          prop: 'fatturaDigitale.tipoInvioFatturaDescrizione',
        },
        cfisc: {
          label: 'Codice Fiscale',
          // Hides an empty code and one that repeats `piva`: with '0123' in both, just `piva`
          // shows.
          showFn: (record?: Anagrafica) => record?.cfisc && record.cfisc !== record.piva,
        },
        piva: { label: 'Partita IVA', showFn: (record?: Anagrafica) => record?.piva },
      },
    },
    { groupId: 'aidIndici', label: 'Informazioni Aggiuntive', fields: {} },
  ]);
}
