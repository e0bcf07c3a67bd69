/*
 * Describes the contract list: the contract line, its site, its payment data and its customer,
 * followed by the links that lead away from a row. The configuration is static, so
 * `generateTableConfig` needs no pipe service. Dates and the customer's name come from the shared
 * pieces, and both status columns share one `state` object declared ahead of the function.
 */
import { VALUES } from '@vesk-common/pipes';
import { TableColumnWidth } from '../../models/table-column-width';
import { tableSource } from '../../models/table-source-config';
import { date, ragioneSociale } from './shared-columns';

/**
 * Used by `macrostato` and `statoriga` alike, so both derive their state from `idmacroStato`, even
 * though the second shows the text of `statoRiga`. `as const` keeps `of` as the literal 'contract'
 * instead of widening it to `string`, which matters if the column type accepts just certain names.
 */
const state = { of: 'contract', code: 'idmacroStato' } as const;

/**
 * Most keys are in lower case while the fields are not, hence the many `prop` entries:
 * `datastipula` reads `dataStipula`, and `idrigacontratto` reads `idrigaContratto`. Spreading
 * `date` adds the pipe and the column width, so an entry needs to state just its label, field and
 * sorting. `codutility` and `codutilitytext` read the same `codUtility`; the first is held to icon
 * width. Among the actions, `gotocontrattodetail` and `storicoletturelink` both take
 * `idrigaContratto`, the contract line, and not `idcontratto`. `letturalink` takes
 * `canInsertLettura`, and the site and bank links take `idsede` and `idbanca`, which the rows must
 * therefore carry.
 */
export const generateTableConfig = () =>
  tableSource({
    tableId: '[contratto] lista-contratti',
    groups: [
      {
        groupId: 'contratto',
        label: 'Contratto',
        columns: {
          agentetestata: { label: 'Agente', prop: 'agenteTestata', searchable: true },
          currentCarica: { label: 'Carica Mensile', pipe: VALUES.money },
          dataattivazione: { label: 'Data Attivazione', prop: 'dataAttivazione', ...date, sortable: true },
          datacessazione: { label: 'Data Cessazione', prop: 'dataCessazione', ...date, sortable: true },
          datafinevalidita: {
            label: 'Data Fine Validità',
            prop: 'dataFineValidita',
            ...date,
            sortable: true,
          },
          datainiziovalidita: {
            label: 'Data Inizio Validità',
            prop: 'dataInizioValidita',
            ...date,
            sortable: true,
          },
          datastipula: { label: 'Data Stipula', prop: 'dataStipula', ...date, sortable: true },
          frequenzafatturazione: { label: 'Frequenza Di Fatturazione', prop: 'frequenzaFatturazione' },
          idanagrafica: { label: 'ID Anagrafica', searchable: true, sortable: true },
          idcontratto: { label: 'ID Contratto', searchable: true, sortable: true },
          idmacrostato: { label: 'ID Macro Stato', prop: 'idmacroStato', sortable: true },
          idprodotto: { label: 'ID Offerta', sortable: true },
          idrigacontratto: { label: 'ID Riga Contratto', prop: 'idrigaContratto', sortable: true },
          idstatoriga: { label: 'ID Stato', prop: 'idstatoRiga', sortable: true },
          macrostato: { label: 'Macro Stato', prop: 'macroStato', state, searchable: true },
          modalitastipula: { label: 'Modalita Di Stipula', prop: 'modalitaStipula', searchable: true },
          noteagenzia: { label: 'Note Agenzia', prop: 'noteAgenzia' },
          prodotto: { label: 'Offerta', searchable: true },
          statoriga: { label: 'Stato', prop: 'statoRiga', state, searchable: true },
          tipopagamento: { label: 'Tipo Pagamento', prop: 'tipoPagamento', searchable: true },
          codutility: {
            label: 'Servizio (icona)',
            prop: 'codUtility',
            columnWidthEnum: TableColumnWidth.ico,
          },
          codutilitytext: { label: 'Servizio (testo)', prop: 'codUtility' },
          idbanca: { label: 'ID Banca', searchable: true, sortable: true },
        },
      },
      {
        groupId: 'sede',
        label: 'Sede',
        columns: {
          consumocontrattualeee: {
            label: 'Consumo Contrattuale (EE)',
            prop: 'consumoContrattualeEe',
            pipe: VALUES.energy,
          },
          consumocontrattualegas: {
            label: 'Consumo Contrattuale (GAS)',
            prop: 'consumoContrattualeGas',
            pipe: VALUES.energy,
          },
          idsede: { label: 'ID Sede', sortable: true },
          indirizzo: { label: 'Indirizzo', searchable: true },
          localita: { label: 'Località', searchable: true },
          codicepunto: { label: 'POD/PDR', prop: 'codicePunto', searchable: true },
          provincia: { label: 'Provincia', searchable: true },
          descrizionesede: { label: 'Sede', prop: 'descrizioneSede', searchable: true },
        },
      },
      {
        groupId: 'pagamento',
        label: 'Pagamento',
        columns: {
          cc: { label: 'CC' },
          codDomiciliazione: { label: 'Domiciliazione' },
        },
      },
      { groupId: 'anagrafica', label: 'Anagrafica', columns: { anagraficaRagSoc: ragioneSociale } },
    ],
    actions: {
      gotocontrattodetail: {
        prop: 'idrigaContratto',
        label: 'Navigazione dettaglio contratto',
        hasLink: true,
      },
      gotosededetail: { prop: 'idsede', label: 'Navigazione dettaglio sede', hasLink: true },
      letturalink: { prop: 'canInsertLettura', label: 'Navigazione inserimento lettura', hasLink: true },
      storicoletturelink: { prop: 'idrigaContratto', label: 'Navigazione storico letture', hasLink: true },
      'navigate-to-dettaglio-banca': { prop: 'idbanca', label: 'Navigazione banca', hasLink: true },
    },
  });
