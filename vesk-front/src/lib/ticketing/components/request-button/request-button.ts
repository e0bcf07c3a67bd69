import { Directive, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, Subject, catchError, exhaustMap, map, of, switchMap } from 'rxjs';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { isDeliveryChange } from '@vesk-common/ticketing/utils/delivery-change';
import { readList } from '@vesk-common/ticketing/utils/json-list';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { getIdAnagrafica } from '@vesk-common/session/store-keys';
import { AnaService } from '@vesk-front/anagrafica/services/ana.service';
import { TicketLinks } from '../../models/reclamo-form.models';
import { OfferSettings, TicketVisibilityService } from '../../services/ticket-visibility.service';

/** A type of requests, as its button reads it. */
export interface OfferedType {
  /** Absent where the server has no such type. */
  settings?: OfferSettings;
  definition$: Observable<MotivoReclamoDefinition | null>;
}

/** Opens a new request of one type in a dialog, while the customer may make one. */
@Directive()
export abstract class RequestButton<T extends OfferedType> {
  /** The settings of the type. Without them there is nothing to open. */
  readonly idMotiviReclamoConfig = input<number | null>();
  readonly oggettoDefault = input<string | null>();
  readonly descrizioneDefault = input<string | null>();
  readonly links = input<TicketLinks | null>();
  readonly smsText = input<string | null>();
  readonly salvaBozzaEnabled = input<boolean | null>();
  /** HTML above the form. */
  readonly customMessage = input<string | null>();
  readonly buttonLabel = input<string | null>();
  /** Pages may still set these, but the settings of the type decide. */
  readonly otpRequired = input<unknown>();
  readonly oggettoReadonly = input<unknown>();
  readonly oggettoHidden = input<unknown>();
  readonly descrizioneReadonly = input<unknown>();
  readonly descrizioneHidden = input<unknown>();

  private readonly anagrafiche = inject(AnaService);
  private readonly visibility = inject(TicketVisibilityService);
  private readonly presses = new Subject<void>();
  protected readonly idAnagrafica = inject(Store).selectSignal(getIdAnagrafica)() ?? 0;
  protected readonly hasFailed = signal(false);

  /** For the form in the dialog. */
  protected readonly formSettings = computed(() => ({
    oggettoDefault: this.oggettoDefault(),
    descrizioneDefault: this.descrizioneDefault(),
    links: this.links(),
    smsText: this.smsText(),
    salvaBozzaEnabled: this.salvaBozzaEnabled(),
    customMessage: this.customMessage(),
  }));

  protected readonly offer = followSelection(this.idMotiviReclamoConfig, (id) =>
    this.load(id).pipe(
      switchMap((type) => this.canOpenTicket(type).pipe(map((isForCustomer) => ({ type, isForCustomer })))),
    ),
  );

  constructor() {
    this.presses
      .pipe(
        // One dialog at a time, however often the button is pressed.
        exhaustMap(() => this.showDialog()),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  protected abstract load(idMotiviReclamoConfig: number): Observable<T>;

  protected abstract open(
    type: T,
    definition: MotivoReclamoDefinition | null,
  ): Promise<MatDialogRef<unknown>>;

  openReclamoDialog(): void {
    this.presses.next();
  }

  /** On the days when requests of the type can be made. */
  protected isOpen({ settings }: T): boolean {
    return settings?.motiviReclamoConfig ? this.visibility.isVisibileByConfiguration(settings) : false;
  }

  /** Who gets bills in certain ways can't ask for another one. */
  private canOpenTicket(type: T): Observable<boolean> {
    const { settings, definition$ } = type;
    if (!settings || !this.isOpen(type)) {
      return of(false);
    }
    if (!readList(settings.motiviReclamoDynamicConfig?.disabilitazioneAperturaTicketAnagrafica).length) {
      return of(true);
    }
    return definition$.pipe(
      switchMap((definition) =>
        isDeliveryChange(definition)
          ? this.anagrafiche
              .get(this.idAnagrafica, ['fatturaDigitale.valoreFlags'])
              .pipe(map((record) => this.visibility.isVisibileByAnagrafica(record, definition, settings)))
          : of(true),
      ),
    );
  }

  /** Until the dialog is closed. */
  private showDialog(): Observable<unknown> {
    const type = this.offer.value()?.type;
    if (!type) {
      return EMPTY;
    }
    this.hasFailed.set(false);
    return type.definition$.pipe(
      switchMap((definition) => this.open(type, definition)),
      switchMap((dialog) => dialog.afterClosed()),
      catchError(() => {
        this.hasFailed.set(true);
        return EMPTY;
      }),
    );
  }
}
