import { UseFattura } from '@vesk-front-root/start/public-api';
import { Samples, detail, page, table } from './sample';

const INVOICE = 48001;
const PAID_INVOICE = 46001;
const movements = { tableConfig: table(['dataIncasso', 'causale', 'importo', 'metodoPagamento']) };

export const fatturazione: Samples = {
  'zel-elenco-fatture': {
    inputs: {
      tableConfig: {
        ...table(
          [
            'utilityicon',
            'competenza',
            'numeroFattura',
            'dataemissionefattura',
            'statopagamento',
            'totalefattura',
          ],
          ['utilityicon', 'competenza', 'totalefattura'],
          {
            onlinepayment: null,
            downloadheader: null,
            downloaddetail: null,
            movementsdetail: page('zel-elenco-movimenti', movements),
          },
        ),
        defaultSortFieldRef: 'dataemissionefattura',
        defaultSortOrder: 'DESC',
      },
      causaliMovimento: [3, 4, 5],
      showFilters: true,
      showFilterDataCompetenza: true,
      showFilterDataEmissione: true,
      showFilterSedi: true,
      multipleDownload: true,
    },
  },
  'zel-elenco-fatture-filters': {
    inputs: {
      showFilterDataCompetenza: true,
      showFilterDataEmissione: true,
      showFilterSedi: true,
      defaultLastMonths: 6,
    },
  },
  'zel-elenco-movimenti': { inputs: movements, actions: [new UseFattura(PAID_INVOICE)] },
  'zel-totali-fatture': {
    inputs: {
      tipoRaggruppamento: 3,
      table: table(['raggruppamento', 'totaleFatturato', 'totalePagato', 'totaleDaPagare']),
    },
  },
  'zel-fattura-detail': {
    inputs: {
      detailConfig: detail('numeroFattura', 'competenza', 'totaleApagare', 'statoPagamento', 'dataScadenza'),
      showDownload: true,
      showPaymentButton: true,
    },
    actions: [new UseFattura(INVOICE)],
  },
  'zel-payment-button': {
    inputs: {
      invoice: {
        idfattura: INVOICE,
        pagamentoOnlineAbilitato: true,
        cardToken: 'card-1001',
        creditCard: '**** 4242',
        cardStatusMask: 0,
      },
      // The gateway returns to a page whose widget shows the outcome.
      returnUrl: `zel-fattura-detail?idfattura=${INVOICE}`,
    },
  },
  'zel-download-button': { inputs: { invoiceId: INVOICE, isDetail: false } },
  // Pages of the stand-in server.
  'zel-payment-modal': { data: 'gateway/sample' },
  'zel-register-credit-card-modal': { data: 'gateway/card/sample' },
  'zel-register-credit-card-result-modal': { data: null },
  'zel-invoices-bulk-download-async-modal': { data: null },
  'zel-invoices-bulk-download-zip-async-success-modal': { data: null },
  'zel-invoices-bulk-download-zip-async-expired-modal': { data: null },
  'zel-invoices-bulk-download-zip-async-fail-modal': { data: null },
  'zel-invoice-download-error-modal': { data: null },
  'zel-payment-result-modal': { data: null },
  'zel-payment-paid-modal': { data: null },
  'oneclick-firstpayment-modal': { data: null },
  'oneclick-paymentoptions-modal': { data: null },
};
