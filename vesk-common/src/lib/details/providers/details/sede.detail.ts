import { VALUES } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';
import { SEDE_GROUP } from './sede-group';

interface Sede {
  schedaTecnicaEeToday?: { pod?: string } | null;
  schedaTecnicaGasToday?: { pdr?: string; remi?: string } | null;
}

export function generateDetailConfig(): DetailSourceConfig {
  const showFnSktEE = (sede?: Sede) => sede?.schedaTecnicaEeToday?.pod;
  const showFnSktGAS = (sede?: Sede) => sede?.schedaTecnicaGasToday?.pdr || sede?.schedaTecnicaGasToday?.remi;

  return detailSource('[sede] dettaglio', [
    SEDE_GROUP,
    {
      groupId: 'sktEE',
      label: 'Scheda Tecnica Energia',
      path: 'schedaTecnicaEeToday',
      showFn: showFnSktEE,
      fields: {
        pod: { label: 'POD' },
        idtensione: { label: 'Tensione [ID]' },
        valoreTensione: { label: 'Tensione' },
        codiceTensione: { label: 'Codice Tensione' },
        potenzaDisponibile: { label: 'Potenza disponibile', pipe: VALUES.energy },
        potenzaImpegnata: { label: 'Potenza impegnata', pipe: VALUES.energy },
        sktee_iddistributore: { label: 'Distributore [ID]', prop: 'iddistributore' },
        sktee_distributore: { label: 'Distributore', prop: 'distributore' },
        sktee_residente: { label: 'Residente', prop: 'residente' },
        sktee_consumoannuo: { label: 'Consumo Annuo (kW)', prop: 'consumoAnnuo', pipe: VALUES.energy },
      },
    },
    {
      groupId: 'sktGAS',
      label: 'Scheda Tecnica Gas',
      path: 'schedaTecnicaGasToday',
      showFn: showFnSktGAS,
      fields: {
        pdr: { label: 'PDR' },
        remi: { label: 'REMI' },
        idcategoriaUso: { label: 'Categoria uso [ID]' },
        categoriaUso: { label: 'Categoria uso' },
        idclassePrelievo: { label: 'Classe prelievo [ID]' },
        classePrelievo: { label: 'Classe prelievo' },
        dataAttivazione: { label: 'Data attivazione' },
        sktgas_iddistributore: { label: 'Distributore [ID]', prop: 'iddistributore' },
        sktgas_distributore: { label: 'Distributore', prop: 'distributore' },
        correttore: { label: 'Correttore' },
        matricolaCorrettore: { label: 'Matricola Correttore' },
        matricolaContatore: { label: 'Matricola contatore' },
        sktgas_ccorrettivo: { label: 'Coefficente C', prop: 'ccorrettivo', pipe: VALUES.factor },
        sktgas_pcs: { label: 'PCS', prop: 'pcs', pipe: VALUES.factor },
        sktgas_consumoannuo: { label: 'Consumo Annuo (SCM)', prop: 'consumoAnnuo', pipe: VALUES.energy },
      },
    },
  ]);
}
