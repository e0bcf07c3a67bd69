import { Directive, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, Subject, catchError, exhaustMap, finalize, map, of, switchMap } from 'rxjs';
import { now$ } from '@qor/dates/today';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { isDeliveryChange } from '@vesk-common/ticketing/utils/delivery-change';
import { readList } from '@vesk-common/ticketing/utils/json-list';
import { followSelection, joinLoaded, loaded, mapLoaded } from '@vesk-common/loading/follow-selection';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { AnaService } from '@vesk-front/anagrafica/services/ana.service';
import { TicketLinks } from '../models/reclamo-form.models';
import { OfferSettings, TicketVisibilityService } from '../services/ticket-visibility.service';

/** A request type as its button reads it. */
export interface OfferedType {
  /** Absent where the server has no such type. */
  settings?: OfferSettings;
  definition$: Observable<MotivoReclamoDefinition | null>;
}

const CLOSED = loaded(false);

/** The button for a new request of one type, if the customer may make one. It opens a dialog. */
@Directive()
export abstract class RequestButton<T extends OfferedType> {
  /** The id of the settings of the type. Without it the button doesn't show. */
  readonly idMotiviReclamoConfig = input<number | null>();
  readonly oggettoDefault = input<string | null>();
  readonly descrizioneDefault = input<string | null>();
  readonly links = input<TicketLinks | null>();
  readonly smsText = input<string | null>();
  readonly salvaBozzaEnabled = input<boolean | null>();
  /** HTML above the form. */
  readonly customMessage = input<string | null>();
  readonly buttonLabel = input<string | null>();
  /** This input and those below are deprecated: the settings of the type decide. */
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
  /** True from a press until the dialog opens, because its scripts may take seconds to load. */
  protected readonly isOpening = signal(false);

  /** For the form in the dialog. */
  protected readonly formSettings = computed(() => ({
    oggettoDefault: this.oggettoDefault(),
    descrizioneDefault: this.descrizioneDefault(),
    links: this.links(),
    smsText: this.smsText(),
    salvaBozzaEnabled: this.salvaBozzaEnabled(),
    customMessage: this.customMessage(),
  }));

  private readonly now = toSignal(now$, { requireSync: true });
  private readonly type = followSelection(this.idMotiviReclamoConfig, (id) => this.load(id), 'on request');
  /** True on the days when requests of the type can be made. These may begin or end while the page is open. */
  private readonly isOpen = computed(() => {
    const settings = this.type.value()?.settings;
    return Boolean(
      settings?.motiviReclamoConfig && this.visibility.isVisibileByConfiguration(settings, this.now()),
    );
  });
  private readonly isForCustomer = followSelection(
    () => (this.isOpen() ? this.type.value() : null),
    (type) => this.canOpenTicket(type),
  );
  /** Tells whether the customer can open a request of the type. */
  protected readonly offer = mapLoaded(
    () =>
      joinLoaded(
        () => this.type,
        () => (this.isOpen() ? this.isForCustomer : CLOSED),
      ),
    ([, isOffered]) => ({ isOffered }),
  );

  constructor() {
    this.presses
      .pipe(
        // Ignores further presses while the dialog is open.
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

  /** Some types that change the delivery of bills are closed to customers with certain deliveries. */
  private canOpenTicket({ settings, definition$ }: T): Observable<boolean> {
    if (!readList(settings?.motiviReclamoDynamicConfig?.disabilitazioneAperturaTicketAnagrafica).length) {
      return of(true);
    }
    return definition$.pipe(
      switchMap((definition) =>
        isDeliveryChange(definition)
          ? this.anagrafiche
              .get(this.idAnagrafica, ['fatturaDigitale.valoreFlags'])
              .pipe(map((record) => this.visibility.isVisibileByAnagrafica(record, definition, settings!)))
          : of(true),
      ),
    );
  }

  /** Completes when the dialog is closed. */
  private showDialog(): Observable<unknown> {
    const type = this.type.value();
    if (!type) {
      return EMPTY;
    }
    this.hasFailed.set(false);
    this.isOpening.set(true);
    return type.definition$.pipe(
      switchMap((definition) => this.open(type, definition)),
      finalize(() => this.isOpening.set(false)),
      switchMap((dialog) => dialog.afterClosed()),
      catchError(() => {
        this.hasFailed.set(true);
        return EMPTY;
      }),
    );
  }
}
