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
      fields: [
        { fieldRef: 'pod', label: 'POD' },
        { fieldRef: 'idtensione', label: 'Tensione [ID]' },
        { fieldRef: 'valoreTensione', label: 'Tensione' },
        { fieldRef: 'codiceTensione', label: 'Codice Tensione' },
        { fieldRef: 'potenzaDisponibile', label: 'Potenza disponibile' },
        { fieldRef: 'potenzaImpegnata', label: 'Potenza impegnata' },
        { fieldRef: 'sktee_iddistributore', label: 'Distributore [ID]', prop: 'iddistributore' },
        { fieldRef: 'sktee_distributore', label: 'Distributore', prop: 'distributore' },
        { fieldRef: 'sktee_residente', label: 'Residente', prop: 'residente' },
        { fieldRef: 'sktee_consumoannuo', label: 'Consumo Annuo (kW)', prop: 'consumoAnnuo' },
      ],
    },
    {
      groupId: 'sktGAS',
      label: 'Scheda Tecnica Gas',
      path: 'schedaTecnicaGasToday',
      showFn: showFnSktGAS,
      fields: [
        { fieldRef: 'pdr', label: 'PDR' },
        { fieldRef: 'remi', label: 'REMI' },
        { fieldRef: 'idcategoriaUso', label: 'Categoria uso [ID]' },
        { fieldRef: 'categoriaUso', label: 'Categoria uso' },
        { fieldRef: 'idclassePrelievo', label: 'Classe prelievo [ID]' },
        { fieldRef: 'classePrelievo', label: 'Classe prelievo' },
        { fieldRef: 'dataAttivazione', label: 'Data attivazione' },
        { fieldRef: 'sktgas_iddistributore', label: 'Distributore [ID]', prop: 'iddistributore' },
        { fieldRef: 'sktgas_distributore', label: 'Distributore', prop: 'distributore' },
        { fieldRef: 'correttore', label: 'Correttore' },
        { fieldRef: 'matricolaCorrettore', label: 'Matricola Correttore' },
        { fieldRef: 'matricolaContatore', label: 'Matricola contatore' },
        { fieldRef: 'sktgas_ccorrettivo', label: 'Coefficente C', prop: 'ccorrettivo' },
        { fieldRef: 'sktgas_pcs', label: 'PCS', prop: 'pcs' },
        { fieldRef: 'sktgas_consumoannuo', label: 'Consumo Annuo (SCM)', prop: 'consumoAnnuo' },
      ],
    },
  ]);
}
