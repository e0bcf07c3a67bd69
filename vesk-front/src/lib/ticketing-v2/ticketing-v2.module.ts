import { TicketButtonComponent } from './components/ticket-button/ticket-button.component';
import { TicketFormComponent } from './components/ticket-form/ticket-form.component';
import { TicketFormWorkflowComponent } from './components/ticket-form-workflow/ticket-form-workflow.component';
import { TicketOtpComponent } from './components/ticket-otp/ticket-otp.component';
import { TicketViewerComponent } from './components/ticket-viewer/ticket-viewer.component';
import { TicketDocumentsDownloadRenderer } from './renderers/ticket-documents-download.renderer';
import { TicketDocumentsUploadRenderer } from './renderers/ticket-documents-upload.renderer';
import { TicketSpecializedFormRenderer } from './renderers/ticket-specialized-form.renderer';

/** The widgets of the requests that the app offers, loaded together. */
export const TicketingV2Module = {
  components: [
    TicketButtonComponent,
    TicketFormComponent,
    TicketFormWorkflowComponent,
    TicketDocumentsDownloadRenderer,
    TicketDocumentsUploadRenderer,
    TicketSpecializedFormRenderer,
    TicketViewerComponent,
    TicketOtpComponent,
  ],
};
