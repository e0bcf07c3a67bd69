/*
 * Describes a contract line in three groups: the contract, its site and its payment. Many keys are
 * all lower case while the record uses capitals, so `prop` gives the real path: `codutility` reads
 * `codUtility`. Screens refer to the key and queries use the path, so the two can't be swapped.
 * The service of the line decides which fields of the site show.
 */
import { VALUES } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

/**
 * Both `macrostato` and `statoriga` use this object, so the code of either one comes from
 * `idmacroStato`, although `statoriga` shows the text of `statoRiga`. `as const` keeps 'contract'
 * a literal type instead of a plain string.
 */
const state = { of: 'contract', code: 'idmacroStato' } as const;

export function generateDetailConfig(): DetailSourceConfig {
  // The comparison is exact, and the optional chaining makes it false when there is no contract.
  const showFnEE = (contratto?: { codUtility?: string }) => contratto?.codUtility === 'EE';
  const showFnGas = (contratto?: { codUtility?: string }) => contratto?.codUtility === 'GAS';

  // `pod` and `pdr` read the same `codicePunto` under different labels. A screen can configure
  // both, since at most one shows: for 'GAS' that is `pdr` with the gas consumption, and for 'H2O'
  // neither point nor consumption shows.
  return detailSource('[contratto] dettaglio', [
    {
      groupId: 'contratto',
      label: 'Contratto',
      fields: {
        idrigacontratto: { label: 'ID Riga Contratto', prop: 'idrigaContratto' },
        idcontratto: { label: 'ID Contratto' },
        idanagrafica: { label: 'ID Anagrafica' },
        idprodotto: { label: 'ID Offerta' },
        prodotto: { label: 'Offerta' },
        codutility: { label: 'Servizio', prop: 'codUtility' },
        tipopagamento: { label: 'Tipo Pagamento', prop: 'tipoPagamento' },
        dataattivazione: { label: 'Data Attivazione', prop: 'dataAttivazione', pipe: VALUES.date },
        datacessazione: { label: 'Data Cessazione', prop: 'dataCessazione', pipe: VALUES.date },
        datastipula: { label: 'Data Stipula', prop: 'dataStipula', pipe: VALUES.date },
        datainiziovalidita: { label: 'Valido Dal', prop: 'dataInizioValidita', pipe: VALUES.date },
        datafinevalidita: { label: 'Valido Al', prop: 'dataFineValidita', pipe: VALUES.date },
        idmacrostato: { label: 'ID Macro Stato', prop: 'idmacroStato' },
        macrostato: { label: 'Stato', prop: 'macroStato', state },
        idstatoriga: { label: 'ID Stato', prop: 'idstatoRiga' },
        statoriga: { label: 'Stato', prop: 'statoRiga', state },
        frequenzafatturazione: { label: 'Frequenza Di Fatturazione', prop: 'frequenzaFatturazione' },
        modalitastipula: { label: 'Modalita Di Stipula', prop: 'modalitaStipula' },
        noteagenzia: { label: 'Note Agenzia', prop: 'noteAgenzia' },
        agentetestata: { label: 'Agente', prop: 'agenteTestata' },
        currentCarica: { label: 'Carica Mensile', pipe: VALUES.money },
      },
    },
    {
      groupId: 'sede',
      label: 'Sede',
      fields: {
        idsede: { label: 'ID Sede' },
        descrizionesede: { label: 'Descrizione Sede', prop: 'descrizioneSede' },
        pod: { label: 'POD', prop: 'codicePunto', showFn: showFnEE },
        pdr: { label: 'PDR', prop: 'codicePunto', showFn: showFnGas },
        indirizzo: { label: 'Indirizzo' },
        localita: { label: 'Località' },
        provincia: { label: 'Provincia' },
        consumocontrattualeee: {
          label: 'Consumo Contrattuale (EE)',
          prop: 'consumoContrattualeEe',
          pipe: VALUES.energy,
          showFn: showFnEE,
        },
        consumocontrattualegas: {
          label: 'Consumo Contrattuale (GAS)',
          prop: 'consumoContrattualeGas',
          pipe: VALUES.energy,
          showFn: showFnGas,
        },
      },
    },
    {
      groupId: 'pagamento',
      label: 'Pagamento',
      fields: {
        idbanca: { label: 'ID Banca' },
        cc: { label: 'CC' },
        codDomiciliazione: { label: 'Domiciliazione' },
      },
    },
  ]);
}
