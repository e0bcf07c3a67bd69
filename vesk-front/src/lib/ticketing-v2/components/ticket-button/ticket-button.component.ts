import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Store } from '@ngrx/store';
import { Observable, firstValueFrom, map, of, switchMap } from 'rxjs';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { isDeliveryChange } from '@vesk-common/ticketing/utils/delivery-change';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { LazyDialog } from '@vesk-common/utils/lazy-dialog.service';
import { getAuth } from '@vesk-common/utils/store-keys';
import { AnaService } from '@vesk-front/anagrafica/services/ana.service';
import { REQUEST_DIALOG, TicketLinks } from '@vesk-front/ticketing/models/reclamo-form.models';
import { TicketRemoteData } from '../../models/ticket-remote-data';
import { TicketSettings } from '../../models/ticket-settings';
import { TicketRemoteDataService } from '../../services/ticket-remote-data.service';
import { TicketVisibilityService } from '../../services/ticket-visibility.service';
import type { TicketButtonDialogData } from './ticket-button-dialog.component';

/** Opens a new request of one type, while the customer may make one. */
@Component({
  selector: 'zel-ticket-button, [zel-ticket-button]',
  imports: [FormRefusalComponent, LoadStateComponent, MatButton],
  template: `
    @if (offer.value(); as offer) {
      @if (
        offer.isForCustomer && visibility.isVisibileByConfiguration(offer.ticket.ticketSystemConfiguration)
      ) {
        <button matButton="filled" type="button" (click)="openDialog(offer.ticket)">
          {{ buttonLabel() || 'Apri richiesta' }}
        </button>
        @if (hasFailed()) {
          <zel-form-refusal>Si è verificato un errore inatteso</zel-form-refusal>
        }
      }
    } @else {
      <zel-load-state line [of]="offer" />
    }
  `,
  styles: `
    :host {
      display: inline-grid;
      gap: 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketButtonComponent implements OnInit {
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

  private readonly tickets = inject(TicketRemoteDataService);
  private readonly anagrafiche = inject(AnaService);
  private readonly dialog = inject(LazyDialog);
  private readonly idAnagrafica = inject(Store).selectSignal(getAuth)().anagrafica?.idAnagrafica ?? 0;
  private isDialogOpen = false;
  protected readonly visibility = inject(TicketVisibilityService);
  protected readonly hasFailed = signal(false);

  private readonly settings = computed<TicketSettings>(() => ({
    idMotiviReclamoConfig: this.idMotiviReclamoConfig(),
    oggettoDefault: this.oggettoDefault(),
    descrizioneDefault: this.descrizioneDefault(),
    links: this.links(),
    smsText: this.smsText(),
    salvaBozzaEnabled: this.salvaBozzaEnabled(),
    customMessage: this.customMessage(),
  }));

  protected readonly offer = followSelection(this.idMotiviReclamoConfig, (idMotiviReclamoConfig) =>
    this.tickets
      .get({ idMotiviReclamoConfig }, this.idAnagrafica, 0)
      .pipe(
        switchMap((ticket) =>
          this.isForCustomer(ticket).pipe(map((isForCustomer) => ({ ticket, isForCustomer }))),
        ),
      ),
  );

  ngOnInit(): void {
    const { otpRequired, oggettoReadonly, oggettoHidden, descrizioneReadonly, descrizioneHidden } = this;
    const deprecated = {
      otpRequired,
      oggettoReadonly,
      oggettoHidden,
      descrizioneReadonly,
      descrizioneHidden,
    };
    Object.entries(deprecated)
      .filter(([, value]) => value() !== undefined)
      .forEach(([name]) => console.warn(`${name} is deprecated`));
  }

  protected async openDialog(ticketRemoteData: TicketRemoteData): Promise<void> {
    if (this.isDialogOpen) {
      return;
    }
    this.isDialogOpen = true;
    this.hasFailed.set(false);
    const data: TicketButtonDialogData = { ...this.settings(), ticketRemoteData };
    try {
      const dialog = await this.dialog.open(
        () => import('./ticket-button-dialog.component').then((m) => m.TicketButtonDialogComponent),
        { ...REQUEST_DIALOG, panelClass: ['dalo-full-width-dialog', 'ticket-button-dialog'], data },
      );
      await firstValueFrom(dialog.afterClosed());
    } catch {
      this.hasFailed.set(true);
    } finally {
      this.isDialogOpen = false;
    }
  }

  /** Only one type depends on the customer's record. */
  private isForCustomer(ticket: TicketRemoteData): Observable<boolean> {
    const { motivoReclamo, ticketSystemConfiguration } = ticket;
    if (!isDeliveryChange(motivoReclamo)) {
      return of(true);
    }
    return this.anagrafiche
      .get(this.idAnagrafica, ['fatturaDigitale.valoreFlags'])
      .pipe(
        map((record) =>
          this.visibility.isVisibileByAnagrafica(record, motivoReclamo, ticketSystemConfiguration),
        ),
      );
  }
}
