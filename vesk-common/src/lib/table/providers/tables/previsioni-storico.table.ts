/*
 * Describes the history of uploaded forecasts. The columns are first listed with label, field and
 * pipe, then a second pass adds the search and sort flags to all of them before `tableSource`
 * receives the group.
 */
import { VALUES } from '@vesk-common/pipes';
import { ColumnText, tableSource } from '../../models/table-source-config';

export const generateTableConfig = () => {
  /** The server sends 1 for yes. */
  const yesOrNo = { transform: (value: unknown) => (value === 1 ? 'Sì' : 'No') };
  // The annotation is where the compiler checks these columns, because `Object.fromEntries` below
  // returns `any` for the pairs built here.
  const columns: Record<string, ColumnText> = {
    idPrevisione: { label: 'ID Previsione', prop: 'iDPrevisione' },
    idAnagrafica: { label: 'ID Anagrafica', prop: 'iDAnagrafica' },
    idContattoUpload: { label: 'ID Contatto', prop: 'iDContattoUpload' },
    idTipoPrevisione: { label: 'ID Tipo Previsione', prop: 'iDTipoPrevisione' },
    tipoPrevisione: { label: 'Tipo Previsione' },
    idEneOrigineDati: { label: 'ID Energia Origine Dati', prop: 'iDEneOrigineDati' },
    eneOrigineDati: { label: 'Energia Origine Dati' },
    idStatoPrevisione: { label: 'ID Stato Previsione', prop: 'iDStatoPrevisione' },
    statoPrevisione: { label: 'Stato Previsione' },
    idCurva: { label: 'ID Curva', prop: 'iDCurva' },
    idSede: { label: 'ID Sede', prop: 'iDSede' },
    pod: { label: 'POD', prop: 'pOD' },
    originalFileName: { label: 'Nome File Originale' },
    logFileName: { label: 'Nome File Log' },
    fileName: { label: 'Nome File' },
    filePath: { label: 'Percorso File' },
    eMailNotifica: { label: 'E-mail Notifica' },
    dataInizioPrevisione: { label: 'Data Inizio Previsione', pipe: VALUES.date },
    dataFinePrevisione: { label: 'Data Fine Previsione', pipe: VALUES.date },
    caricamentoParziale: { label: 'Caricamento Parziale', pipe: yesOrNo },
    dataRicezione: { label: 'Data Ricezione', prop: 'dATPMO', pipe: VALUES.date },
  };
  // Copies each column instead of changing it. The flags come after the spread, so they would win
  // over a flag set in the list above. The order of the columns is kept.
  const searchableColumns = Object.entries(columns).map(([name, column]) => [
    name,
    { ...column, searchable: true, sortable: true },
  ]);
  // The action takes the field `iDPrevisione`, not the column key `idPrevisione`.
  return tableSource({
    tableId: '[previsioni] storico-previsioni',
    groups: [{ groupId: 'forecast', label: 'Previsione', columns: Object.fromEntries(searchableColumns) }],
    actions: { download: { prop: 'iDPrevisione', label: 'Scarica previsione' } },
  });
};
