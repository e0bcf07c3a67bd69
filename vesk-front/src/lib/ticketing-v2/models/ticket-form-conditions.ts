import { isTicketAutomatizzato } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { isAboutInvoices, isAboutSites } from '@vesk-front/requests/utils/invoices-rule';
import { TicketRemoteData } from './ticket-remote-data';

/** Decides which parts the form of a request has. */
export class TicketFormConditions {
  constructor(readonly ticketRemoteData: TicketRemoteData) {}

  private get config() {
    return this.ticketRemoteData.ticketSystemConfiguration.motiviReclamoConfig;
  }

  private get documents() {
    return this.config.motiviReclamoDocumenti ?? [];
  }

  private get isAutomated(): boolean {
    return isTicketAutomatizzato(this.ticketRemoteData.motivoReclamo.motivoGuid);
  }

  canIncludeFatture(): boolean {
    return isAboutInvoices(this.config);
  }

  canIncludeSedi(): boolean {
    return isAboutSites(this.config);
  }

  canIncludeAIDFields(): boolean {
    const { motivoReclamo, ticketSystemConfiguration } = this.ticketRemoteData;
    const hasFields = Boolean(ticketSystemConfiguration.aidFieldsDefinition?.length);
    return motivoReclamo.useFieldDefinition === true && hasFields && !this.isAutomated;
  }

  canIncludeDownloadDocuments(): boolean {
    return this.documents.some(({ documentDefinition }) => !documentDefinition.isUpload);
  }

  canIncludeUploadDocuments(): boolean {
    return this.documents.some(({ documentDefinition, hidden }) => documentDefinition.isUpload && !hidden);
  }

  /** The specialized form of an automated type replaces the extra fields. */
  canIncludeSpecializedForm(): boolean {
    return (
      this.isAutomated && Boolean(this.ticketRemoteData.ticketSystemConfiguration.motiviReclamoDynamicConfig)
    );
  }

  /** True if a code by SMS has to confirm the request. */
  canIncludeOtp(moduli: ModuliKeys | null | undefined): boolean {
    return Boolean(moduli?.[MODULES.smsCodes] && this.config.otpRequired);
  }

  canIncludeSoluzione(): boolean {
    return Boolean(this.ticketRemoteData.ticketInformations?.reclamo.risoluzione);
  }
}
