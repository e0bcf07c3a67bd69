import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { Observable, catchError, combineLatest, map, of, switchMap, throwError } from 'rxjs';
import { mapAidIndiciConfigDetailSource } from '@vesk-common/aid/models/aid-indici-config';
import { AidService } from '@vesk-common/aid/providers/aid.service';
import { VeskDetailComponent } from '@vesk-common/details/components/vesk-detail/vesk-detail.component';
import { injectDetail } from '@vesk-common/details/inject-detail';
import { DetailConfig } from '@vesk-common/details/models/detail-config';
import { isRefusal } from '@vesk-common/http/http-utils';
import { retryUntilLoaded } from '@vesk-common/http/retry-until-loaded';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { VeskPipeService } from '@vesk-common/pipes';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { Anagrafica } from '../../models/anagrafica';
import { AnaService } from '../../services/ana.service';
import { InvoiceDeliveryRequest } from './invoice-delivery-request.service';

const EXTRA_FIELD = 'aidIndici_';
const ENTITY = 'anagrafica';

/** The details of the current customer record. */
@Component({
  selector: 'zel-dettaglio-anagrafica, [zel-dettaglio-anagrafica]',
  imports: [MatButton, VeskDetailComponent],
  template: `
    <vesk-detail
      emptyIcon="person"
      emptyState="Occorre selezionare un' anagrafica per poterne visualizzare il dettaglio."
      [conf]="detailConfig()"
      [source]="detailSource()"
      [dataSet]="anagrafica"
    />
    @if (canChangeDelivery.value()) {
      <a matButton="filled" [href]="linkTicketModalitaInvioFattura()">
        Apri richiesta di cambio modalità invio fattura
      </a>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }

    a {
      justify-self: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DettaglioAnagraficaComponent {
  readonly detailConfig = input<DetailConfig | null>();
  /** Shows a link to the request for another delivery of bills. */
  readonly enableTicketModalitaInvioFattura = input<boolean | null>(false);
  readonly linkTicketModalitaInvioFattura = input<string | null>();

  private readonly service = inject(AnaService);
  private readonly aid = inject(AidService);
  private readonly requests = inject(InvoiceDeliveryRequest);
  private readonly pipes = inject(VeskPipeService);
  private readonly detail = injectDetail('[anagrafica] dettaglio', this.detailConfig);
  private readonly idAnagrafica = inject(Store).selectSignal(getIdAnagrafica);
  private readonly hasExtraFields$ = inject(ModuliService).hasModulo(MODULES.extraFields);

  /** A call without an answer is repeated. If the server refuses, the record is shown without extra fields. */
  private readonly extraFields = toSignal(
    this.hasExtraFields$.pipe(
      switchMap((on) => (on ? this.aid.getConfigurations(ENTITY) : of([]))),
      catchError((failure) => (isRefusal(failure) ? of([]) : throwError(() => failure))),
      retryUntilLoaded,
      map((fields) => mapAidIndiciConfigDetailSource(fields ?? [], this.pipes)),
    ),
    { initialValue: [] },
  );
  protected readonly detailSource = computed(() => {
    const source = this.detail.source();
    return { ...source, fields: [...source.fields, ...this.extraFields()] };
  });

  /** The list is empty when the server doesn't have the record. */
  protected readonly anagrafica = followSelection(
    computed(() => {
      const [id, conf] = [this.idAnagrafica(), this.detailConfig()];
      return id && conf ? { id, conf } : undefined;
    }),
    ({ id, conf }) => this.load(id, conf),
  );

  protected readonly canChangeDelivery = rxResource({
    params: () => {
      const record = this.anagrafica.value()?.at(0);
      const isOffered = this.enableTicketModalitaInvioFattura() && this.linkTicketModalitaInvioFattura();
      return isOffered && record ? record : undefined;
    },
    stream: ({ params: { idanagrafica, fatturaDigitale } }) =>
      this.requests.isOpenTo(idanagrafica, fatturaDigitale?.valoreFlags),
  });

  private load(id: number, conf: DetailConfig): Observable<Anagrafica[]> {
    const extra = (conf.fields ?? []).flatMap(({ fieldRef }) =>
      fieldRef.includes(EXTRA_FIELD) ? fieldRef.replace(EXTRA_FIELD, '') : [],
    );
    const values$ = this.hasExtraFields$.pipe(
      switchMap((on) => (on && extra.length ? this.aid.getValues(ENTITY, id, extra) : of({}))),
    );
    return combineLatest([
      this.service.get(id, [...this.detail.properties(), 'fatturaDigitale.valoreFlags']),
      values$,
    ]).pipe(map(([record, aidIndici]) => (record ? [{ ...record, aidIndici }] : [])));
  }
}
