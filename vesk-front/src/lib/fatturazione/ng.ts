/*
 * Collects the components of the invoice area, from lists and buttons to dialogs, into one
 * exported array, so that a consumer can take them all through a single import. The code has no
 * logic of its own: it holds references to the classes and creates no instances. Each component
 * imported here is also an entry of the array.
 */
import { ElencoFattureFiltersComponent } from './components/elenco-fatture-filters/elenco-fatture-filters.component';
import { ElencoFattureComponent } from './components/elenco-fatture/elenco-fatture.component';
import { ElencoMovimentiComponent } from './components/elenco-movimenti/elenco-movimenti.component';
import { FatturaDetailComponent } from './components/fattura-detail/fattura-detail.component';
import { InvoiceDownloadButtonComponent } from './components/invoice-download-button/invoice-download-button.component';
import { InvoicesBulkDownloadAsyncModalComponent } from './components/modals/bulk-download/invoices-bulk-download-async-modal.component';
import { InvoicesBulkDownloadZipAsyncExpiredModalComponent } from './components/modals/bulk-download/invoices-bulk-download-zip-async-expired-modal.component';
import { InvoicesBulkDownloadZipAsyncFailModalComponent } from './components/modals/bulk-download/invoices-bulk-download-zip-async-fail-modal.component';
import { InvoicesBulkDownloadZipAsyncSuccessModalComponent } from './components/modals/bulk-download/invoices-bulk-download-zip-async-success-modal.component';
import { InvoiceDownloadErrorModalComponent } from './components/modals/invoice-download-error/invoice-download-error-modal.component';
import { OneclickFirstpaymentModalComponent } from './components/modals/oneclick-firstpayment/oneclick-firstpayment-modal.component';
import { OneclickPaymentOptionsModalComponent } from './components/modals/oneclick-payment-options/oneclick-payment-options-modal.component';
import { PaymentGatewayModalComponent } from './components/modals/payment-gateway/payment-gateway-modal.component';
import { PaymentPaidModalComponent } from './components/modals/payment-paid/payment-paid-modal.component';
import { PaymentResultModalComponent } from './components/modals/payment-result/payment-result-modal.component';
import { RegisterCreditCardGatewayModalComponent } from './components/modals/register-credit-card/register-credit-card-gateway-modal.component';
import { RegisterCreditCardResultModalComponent } from './components/modals/register-credit-card/register-credit-card-result-modal.component';
import { PaymentButtonComponent } from './components/payment-button/payment-button.component';
import { TotaliFattureComponent } from './components/totali-fatture/totali-fatture.component';

/**
 * A new component needs both an import above and an entry here, because an import alone leaves it
 * out of what consumers of the array receive. The same holds in reverse: removing an entry
 * withdraws the component from them even though its class still exists. The imports are static, so
 * loading this array also loads the code of all its components, including dialogs that a customer
 * may never open.
 */
export const widgets = [
  ElencoFattureComponent,
  ElencoFattureFiltersComponent,
  ElencoMovimentiComponent,
  FatturaDetailComponent,
  PaymentButtonComponent,
  InvoiceDownloadButtonComponent,
  InvoicesBulkDownloadAsyncModalComponent,
  InvoicesBulkDownloadZipAsyncExpiredModalComponent,
  InvoicesBulkDownloadZipAsyncFailModalComponent,
  InvoicesBulkDownloadZipAsyncSuccessModalComponent,
  InvoiceDownloadErrorModalComponent,
  PaymentGatewayModalComponent,
  PaymentResultModalComponent,
  PaymentPaidModalComponent,
  RegisterCreditCardGatewayModalComponent,
  RegisterCreditCardResultModalComponent,
  OneclickFirstpaymentModalComponent,
  OneclickPaymentOptionsModalComponent,
  TotaliFattureComponent,
];
