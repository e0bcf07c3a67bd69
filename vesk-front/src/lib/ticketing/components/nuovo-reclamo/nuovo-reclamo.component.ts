import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, Subject, catchError, defer, exhaustMap, from, map, of, switchMap } from 'rxjs';
import { withCallContext } from '@qor/http/call-context';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { failsInPlace } from '@vesk-common/http/fails-in-place';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import {
  MotiviReclamoConfigResource,
  MotivoReclamoDefinition,
} from '@vesk-common/ticketing/models/motivi-reclamo';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { canChangeDelivery, isDeliveryChange } from '@vesk-common/ticketing/utils/delivery-change';
import { isOpenAt } from '@vesk-common/ticketing/utils/is-open-at';
import { readList } from '@vesk-common/ticketing/utils/json-list';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { LazyDialog } from '@vesk-common/utils/lazy-dialog.service';
import { getAuth } from '@vesk-common/utils/store-keys';
import { AnaService } from '@vesk-front/anagrafica/services/ana.service';
import { REQUEST_DIALOG, ReclamoFormConfig, TicketLinks } from '../../models/reclamo-form.models';

/** A button that opens a new request of one type, while the customer may make one. */
@Component({
  selector: 'zel-nuovo-reclamo, [zel-nuovo-reclamo]',
  imports: [FormRefusalComponent, LoadStateComponent, MatButton],
  template: `
    @if (offer.value()?.isOpen) {
      <button matButton="filled" type="button" [class.wide]="buttonWide()" (click)="openReclamoDialog()">
        {{ buttonLabel() || 'Apri richiesta' }}
      </button>
      @if (hasFailed()) {
        <zel-form-refusal role="alert">Si è verificato un errore inatteso</zel-form-refusal>
      }
    } @else {
      <zel-load-state line [of]="offer" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
      justify-items: start;
    }

    .wide {
      width: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NuovoReclamoComponent {
  /** The settings of the type. Without them there is nothing to open. */
  readonly idMotiviReclamoConfig = input<number | null>();
  readonly oggettoDefault = input<string | null>();
  readonly descrizioneDefault = input<string | null>();
  readonly links = input<TicketLinks | null>();
  readonly smsText = input<string | null>();
  readonly salvaBozzaEnabled = input<boolean | null>();
  readonly customMessage = input<string | null>();
  readonly buttonLabel = input<string | null>();
  readonly buttonWide = input<boolean | null>(false);
  /** Pages may still set these, but the settings of the type decide. */
  readonly otpRequired = input<unknown>();
  readonly oggettoReadonly = input<unknown>();
  readonly oggettoHidden = input<unknown>();
  readonly descrizioneReadonly = input<unknown>();
  readonly descrizioneHidden = input<unknown>();

  private readonly motivi = inject(MotiviReclamoService);
  private readonly anagrafiche = inject(AnaService);
  private readonly dialog = inject(LazyDialog);
  private readonly idAnagrafica = inject(Store).selectSignal(getAuth)().anagrafica?.idAnagrafica;

  protected readonly offer = followSelection(this.idMotiviReclamoConfig, (id) =>
    this.motivi
      .getMotivoReclamoConfig(id, this.idAnagrafica)
      .pipe(
        switchMap(({ data }) =>
          data?.motiviReclamoConfig && isOpenAt(new Date(), data.motiviReclamoConfig)
            ? this.canOpenTicket(data).pipe(map((isOpen) => ({ isOpen, resource: data })))
            : of({ isOpen: false, resource: undefined }),
        ),
      ),
  );
  protected readonly hasFailed = signal(false);
  private readonly presses = new Subject<void>();

  constructor() {
    this.presses
      .pipe(
        // One dialog at a time, however often the button is pressed.
        exhaustMap(() => this.showDialog()),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  openReclamoDialog(): void {
    this.presses.next();
  }

  /** Who gets bills in certain ways can't ask for another one. */
  private canOpenTicket(resource: MotiviReclamoConfigResource): Observable<boolean> {
    const { motiviReclamoConfig, motiviReclamoDynamicConfig } = resource;
    const { idMotivoReclamo } = motiviReclamoConfig;
    if (
      !idMotivoReclamo ||
      !readList(motiviReclamoDynamicConfig?.disabilitazioneAperturaTicketAnagrafica).length
    ) {
      return of(true);
    }
    return this.getDefinition(idMotivoReclamo).pipe(
      switchMap((definition) =>
        isDeliveryChange(definition)
          ? this.anagrafiche
              .get(this.idAnagrafica ?? 0, ['fatturaDigitale.valoreFlags'])
              .pipe(
                map((record) =>
                  canChangeDelivery(motiviReclamoDynamicConfig, record?.fatturaDigitale?.valoreFlags),
                ),
              )
          : of(true),
      ),
    );
  }

  private getDefinition(idMotivoReclamo: number): Observable<MotivoReclamoDefinition | null> {
    return this.motivi.getMotivoReclamoDefinition(idMotivoReclamo).pipe(map(({ data }) => data ?? null));
  }

  /** Until the dialog is closed. */
  private showDialog(): Observable<unknown> {
    const resource = this.offer.value()?.resource;
    if (!resource) {
      return EMPTY;
    }
    this.hasFailed.set(false);
    const { idMotivoReclamo } = resource.motiviReclamoConfig;
    const definition$ = idMotivoReclamo
      ? withCallContext(failsInPlace(), this.getDefinition(idMotivoReclamo))
      : of(null);
    return definition$.pipe(
      switchMap((motivoReclamo) => defer(() => from(this.open(resource, motivoReclamo)))),
      switchMap((dialog) => dialog.afterClosed()),
      catchError(() => {
        this.hasFailed.set(true);
        return EMPTY;
      }),
    );
  }

  private open(
    motiviReclamoConfigResource: MotiviReclamoConfigResource,
    motivoReclamo: MotivoReclamoDefinition | null,
  ) {
    const data: ReclamoFormConfig = {
      motiviReclamoConfigResource,
      motivoReclamo,
      oggettoDefault: this.oggettoDefault(),
      descrizioneDefault: this.descrizioneDefault(),
      links: this.links(),
      smsText: this.smsText(),
      salvaBozzaEnabled: this.salvaBozzaEnabled(),
      customMessage: this.customMessage(),
    };
    return this.dialog.open(
      () => import('../reclamo-dialog/reclamo-dialog.component').then((m) => m.ReclamoDialogComponent),
      {
        data,
        ...REQUEST_DIALOG,
        panelClass: 'dalo-full-width-dialog',
      },
    );
  }
}
