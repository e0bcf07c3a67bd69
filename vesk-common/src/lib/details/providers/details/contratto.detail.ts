import { VeskPipeService, VeskPipes } from '@vesk-common/pipes';
import { DetailSourceConfig } from '../../models/detail-config';
import { detailSource } from '../../models/detail-source';

export function generateDetailConfig(pipes: VeskPipeService): DetailSourceConfig {
  const shortDatePipe = pipes.createPipe(VeskPipes.Date, 'shortDate');
  const currencyPipe = pipes.createPipe(VeskPipes.Currency, 'EUR');
  const showFnEE = (contratto?: { codUtility?: string }) => contratto?.codUtility === 'EE';
  const showFnGas = (contratto?: { codUtility?: string }) => contratto?.codUtility === 'GAS';

  return detailSource('[contratto] dettaglio', [
    {
      groupId: 'contratto',
      label: 'Contratto',
      fields: [
        { fieldRef: 'idrigacontratto', label: 'ID Riga Contratto', prop: 'idrigaContratto' },
        { fieldRef: 'idcontratto', label: 'ID Contratto' },
        { fieldRef: 'idanagrafica', label: 'ID Anagrafica' },
        { fieldRef: 'idprodotto', label: 'ID Offerta' },
        { fieldRef: 'prodotto', label: 'Offerta' },
        { fieldRef: 'codutility', label: 'Servizio', prop: 'codUtility' },
        { fieldRef: 'tipopagamento', label: 'Tipo Pagamento', prop: 'tipoPagamento' },
        {
          fieldRef: 'dataattivazione',
          label: 'Data Attivazione',
          prop: 'dataAttivazione',
          pipe: shortDatePipe,
        },
        { fieldRef: 'datacessazione', label: 'Data Cessazione', prop: 'dataCessazione', pipe: shortDatePipe },
        { fieldRef: 'datastipula', label: 'Data Stipula', prop: 'dataStipula', pipe: shortDatePipe },
        {
          fieldRef: 'datainiziovalidita',
          label: 'Valido Dal',
          prop: 'dataInizioValidita',
          pipe: shortDatePipe,
        },
        { fieldRef: 'datafinevalidita', label: 'Valido Al', prop: 'dataFineValidita', pipe: shortDatePipe },
        { fieldRef: 'idmacrostato', label: 'ID Macro Stato', prop: 'idmacroStato' },
        { fieldRef: 'macrostato', label: 'Stato', prop: 'macroStato' },
        { fieldRef: 'idstatoriga', label: 'ID Stato', prop: 'idstatoRiga' },
        { fieldRef: 'statoriga', label: 'Stato', prop: 'statoRiga' },
        {
          fieldRef: 'frequenzafatturazione',
          label: 'Frequenza Di Fatturazione',
          prop: 'frequenzaFatturazione',
        },
        { fieldRef: 'modalitastipula', label: 'Modalita Di Stipula', prop: 'modalitaStipula' },
        { fieldRef: 'noteagenzia', label: 'Note Agenzia', prop: 'noteAgenzia' },
        { fieldRef: 'agentetestata', label: 'Agente', prop: 'agenteTestata' },
        { fieldRef: 'currentCarica', label: 'Carica Mensile', pipe: currencyPipe },
      ],
    },
    {
      groupId: 'sede',
      label: 'Sede',
      fields: [
        { fieldRef: 'idsede', label: 'ID Sede' },
        { fieldRef: 'descrizionesede', label: 'Descrizione Sede', prop: 'descrizioneSede' },
        { fieldRef: 'pod', label: 'POD', prop: 'codicePunto', showFn: showFnEE },
        { fieldRef: 'pdr', label: 'PDR', prop: 'codicePunto', showFn: showFnGas },
        { fieldRef: 'indirizzo', label: 'Indirizzo' },
        { fieldRef: 'localita', label: 'Località' },
        { fieldRef: 'provincia', label: 'Provincia' },
        {
          fieldRef: 'consumocontrattualeee',
          label: 'Consumo Contrattuale (EE)',
          prop: 'consumoContrattualeEe',
          showFn: showFnEE,
        },
        {
          fieldRef: 'consumocontrattualegas',
          label: 'Consumo Contrattuale (GAS)',
          prop: 'consumoContrattualeGas',
          showFn: showFnGas,
        },
      ],
    },
    {
      groupId: 'pagamento',
      label: 'Pagamento',
      fields: [
        { fieldRef: 'idbanca', label: 'ID Banca' },
        { fieldRef: 'cc', label: 'CC' },
        { fieldRef: 'codDomiciliazione', label: 'Domiciliazione' },
      ],
    },
  ]);
}
