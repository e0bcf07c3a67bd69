import { QorFormControl } from '@qor/forms/form-control';
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamiSede } from '@vesk-common/ticketing/models/reclamo';
import type { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { OfferedFor } from '@vesk-front/requests/services/offered-subjects.service';
import { SubjectControls } from '@vesk-front/requests/services/subject-controls.service';
import { isAboutInvoices, isAboutSites } from '@vesk-front/requests/utils/invoices-rule';
import { invoiceLabel, siteLabel } from '@vesk-front/requests/utils/request-texts';
import { LinkedBy, RequestContent } from '@vesk-front/requests/utils/save-body';

/** What a request may be about, sites or invoices, as web pages call and offer it. */
export interface RequestSubjects {
  readonly title: string;
  /** What a single site or invoice is called. */
  readonly name: string;
  readonly linkedBy: LinkedBy;
  /** How the request names one, out of the list or as it did before. */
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
  // It may have left the list, such as one that is paid by now.
  link: (idfattura, invoice, before) => {
    const idsede = invoice?.idsede ?? before?.idsede;
    if (idsede === undefined) {
      throw new Error(`The invoice ${idfattura} is not known.`);
    }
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
