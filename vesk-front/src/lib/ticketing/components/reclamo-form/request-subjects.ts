import { QorFormControl } from '@qor/forms/form-control';
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamiSede } from '@vesk-common/ticketing/models/reclamo';
import type { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { OfferedFor } from '@vesk-front/requests/services/offered-subjects.service';
import { SubjectControls } from '@vesk-front/requests/services/subject-controls.service';
import { isAboutInvoices, isAboutSites } from '@vesk-front/requests/utils/invoices-rule';
import { invoiceLabel, siteLabel } from '@vesk-front/requests/utils/request-texts';
import { LinkedBy, RequestContent } from '@vesk-front/requests/utils/save-body';

/** The sites or the invoices that a request may be about, with their texts on web pages. */
export interface RequestSubjects {
  readonly title: string;
  /** The word for a single site or invoice. */
  readonly name: string;
  readonly linkedBy: LinkedBy;
  /**
   * The link to save for a site or an invoice: from the row that the list offers, or from the link that was stored
   * `before`.
   */
  link(id: number, listed?: Partial<Fattura>, before?: ReclamiSede): RequestContent['reclamiSedi'][number];
  getControl(controls: SubjectControls, request: OfferedFor): QorFormControl<readonly number[] | null>;
}

const SITES: RequestSubjects = {
  title: 'Indirizzi e punti di prelievo inerenti',
  name: 'SEDE',
  linkedBy: 'idsede',
  link: (idsede) => ({ idreclamiSede: 0, idsede }),
  getControl: (controls, request) =>
    controls.sites(request, {
      label: 'Indirizzi o punti di prelievo',
      errorKey: 'reclamiSedi',
      toItem: (site) => ({ label: siteLabel(site) }),
    }),
};

const INVOICES: RequestSubjects = {
  title: 'Fatture',
  name: 'FATTURA',
  linkedBy: 'idfattura',
  // A paid invoice may no longer be in the list. Its stored link has the same values.
  link: (idfattura, invoice, before) => {
    if (!invoice && !before) {
      throw new Error(`The invoice ${idfattura} is not known.`);
    }
    const idsede = invoice?.idsede ?? before?.idsede ?? 0;
    const numeroFattura = invoice?.numeroDoc ?? before?.numeroFattura;
    return { idreclamiSede: 0, idsede, idfattura, numeroFattura };
  },
  getControl: (controls, request) =>
    controls.invoices(request, {
      label: 'Fatture',
      errorKey: 'reclamiFatture',
      toItem: (invoice) => ({ label: invoiceLabel(invoice) }),
    }),
};

export function subjectsOf(config: MotiviReclamoConfig): RequestSubjects | null {
  return isAboutInvoices(config) ? INVOICES : isAboutSites(config) ? SITES : null;
}
