import { computed, inject } from '@angular/core';
import { tap } from 'rxjs';
import { ReclamiSede } from '@vesk-common/ticketing/models/reclamo';
import { followSelection } from '@vesk-common/utils/follow-selection';
import type { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { OfferedSubjects } from '../../services/offered-subjects.service';
import { checkInvoices, isAboutInvoices } from '../../utils/invoices-rule';
import { getReclamiFattureLIConfig } from '../../utils/linked-items-configs';
import { invoiceLabel, invoicesErrorText } from '../../utils/request-texts';
import { invoiceLinks } from '../../utils/save-body';
import { RequestContext, RequestSubjects, followPresent } from './request-subjects';

export class RequestInvoices implements RequestSubjects {
  readonly title = 'Fatture';
  readonly label = 'Fatture';
  readonly idName = 'idfattura';
  readonly errorText = invoicesErrorText;

  private readonly offers = inject(OfferedSubjects);

  readonly isAsked = computed(() => isAboutInvoices(this.request.config()));
  private readonly query = computed(() => {
    const { config, idReclamo, isSent } = this.request;
    const idAnagrafica = this.request.idAnagrafica();
    return this.isAsked() && idAnagrafica
      ? { config: config(), idAnagrafica, idReclamo: idReclamo(), isSent: isSent() }
      : null;
  });

  readonly loaded = followSelection(this.query, (query) => this.offers.getInvoices(query));
  /** Also while they load again, or when that fails: what was chosen can still be sent. */
  private offered: readonly Fattura[] = [];
  readonly items$ = followPresent(
    computed(() =>
      this.loaded
        .value()
        ?.map((invoice) => ({ ...invoice, label: invoiceLabel(invoice), value: invoice.idfattura })),
    ),
  ).pipe(tap((invoices) => (this.offered = invoices)));
  readonly linked = getReclamiFattureLIConfig(this.items$);

  constructor(private readonly request: RequestContext) {}

  check(chosen: readonly number[]) {
    return checkInvoices(this.request.config(), chosen.length);
  }

  links(chosen: readonly number[], stored: readonly ReclamiSede[]) {
    return invoiceLinks(chosen, this.offered, stored);
  }

  utility(): string | undefined {
    return this.request.config().codUtility;
  }
}
