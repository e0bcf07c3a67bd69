import { FatturaDetailComponent } from './components/fattura-detail/fattura-detail.component';
import { InvoiceDownloadButtonComponent } from './components/invoice-download-button/invoice-download-button.component';
import { InvoiceDownloadErrorModalComponent } from './components/modals/invoice-download-error/invoice-download-error-modal.component';
import { OneclickFirstpaymentModalComponent } from './components/modals/oneclick-firstpayment/oneclick-firstpayment-modal.component';
import { OneclickPaymentOptionsModalComponent } from './components/modals/oneclick-payment-options/oneclick-payment-options-modal.component';
import { PaymentPaidModalComponent } from './components/modals/payment-paid/payment-paid-modal.component';
import { PaymentResultModalComponent } from './components/modals/payment-result/payment-result-modal.component';
import { PaymentButtonComponent } from './components/payment-button/payment-button.component';

/** What pages that embed widgets get from here. */
export const widgets = [
  FatturaDetailComponent,
  PaymentButtonComponent,
  InvoiceDownloadButtonComponent,
  InvoiceDownloadErrorModalComponent,
  PaymentResultModalComponent,
  PaymentPaidModalComponent,
  OneclickFirstpaymentModalComponent,
  OneclickPaymentOptionsModalComponent,
];
