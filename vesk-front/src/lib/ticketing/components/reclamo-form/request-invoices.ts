import { computed, inject } from '@angular/core';
import { tap } from 'rxjs';
import { FattureStatoPagamento } from '@vesk-common/enums/ticketing/fatture-stato-pagamento';
import { ReclamiSede } from '@vesk-common/ticketing/models/reclamo';
import { followSelection } from '@vesk-common/utils/follow-selection';
import type { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import { checkInvoices, isAboutInvoices } from '../../utils/invoices-rule';
import { getReclamiFattureLIConfig } from '../../utils/linked-items-configs';
import { invoiceLabel, invoicesErrorText } from '../../utils/request-texts';
import { invoiceLinks } from '../../utils/save-body';
import { RequestContext, RequestSubjects, followPresent } from './request-subjects';

export class RequestInvoices implements RequestSubjects {
  readonly title = 'Fatture';
  readonly label = 'Fatture';
  readonly idOf = ({ idfattura }: ReclamiSede) => idfattura;
  readonly errorText = invoicesErrorText;

  private readonly fatture = inject(FattureService);

  readonly isAsked = computed(() => isAboutInvoices(this.request.config()));
  private readonly query = computed(() => {
    const idAnagrafica = this.request.idAnagrafica();
    const { statoPagamento, motiviReclamoTipiDoc } = this.request.config();
    return this.isAsked() && idAnagrafica
      ? {
          idAnagrafica,
          // One that was named before may be paid by now.
          statoPagamento: this.request.isView() ? FattureStatoPagamento.Entrambe : (statoPagamento ?? 0),
          idTipiDocumento: motiviReclamoTipiDoc?.length
            ? motiviReclamoTipiDoc.map(({ idTipoDoc }) => idTipoDoc)
            : null,
          idReclamo: this.request.idReclamo(),
        }
      : null;
  });

  readonly loaded = followSelection(
    this.query,
    ({ idAnagrafica, statoPagamento, idTipiDocumento, idReclamo }) =>
      this.fatture.getReclamoFattura(idAnagrafica, statoPagamento, idTipiDocumento, idReclamo),
  );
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
