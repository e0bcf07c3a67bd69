import { UseFattura } from '@vesk-front/fatturazione/store/fatture.actions';
import { Samples, detail } from './sample';

const INVOICE = 48001;

export const fatturazione: Samples = {
  'zel-fattura-detail': {
    inputs: {
      detailConfig: detail('numeroFattura', 'competenza', 'totaleApagare', 'statoPagamento', 'dataScadenza'),
      showDownload: true,
      showPaymentButton: true,
    },
    actions: [new UseFattura(INVOICE)],
  },
  'zel-payment-button': { inputs: { invoice: { idfattura: INVOICE, pagamentoOnlineAbilitato: true } } },
  'zel-download-button': { inputs: { invoiceId: INVOICE, isDetail: false } },
  'zel-invoice-download-error-modal': { data: null },
  'zel-payment-result-modal': { data: null },
  'zel-payment-paid-modal': { data: null },
  'oneclick-firstpayment-modal': { data: null },
  'oneclick-paymentoptions-modal': { data: null },
};
