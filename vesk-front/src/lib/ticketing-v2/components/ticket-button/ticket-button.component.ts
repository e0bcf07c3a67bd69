import { ChangeDetectionStrategy, Component, OnInit, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Observable, map, of } from 'rxjs';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { PART_OF_PAGE } from '@vesk-common/loading/offline-page';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { OfferedType, RequestButton } from '@vesk-front/requests/request-button/request-button';
import { REQUEST_DIALOG } from '@vesk-front/requests/models/reclamo-form.models';
import { TicketRemoteData } from '../../models/ticket-remote-data';
import { TicketRemoteDataService } from '../../services/ticket-remote-data.service';
import type { TicketButtonDialogData } from './ticket-button-dialog.component';

interface OfferedTicket extends OfferedType {
  ticketRemoteData: TicketRemoteData;
}

/** The button for a new request in the app. */
@Component({
  selector: 'zel-ticket-button, [zel-ticket-button]',
  imports: [FormRefusalComponent, LoadStateComponent, MatButton],
  providers: [PART_OF_PAGE],
  templateUrl: '../../../requests/request-button/request-button.html',
  styleUrl: '../../../requests/request-button/request-button.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketButtonComponent extends RequestButton<OfferedTicket> implements OnInit {
  private readonly tickets = inject(TicketRemoteDataService);
  private readonly dialog = inject(LazyDialog);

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

  protected load(idMotiviReclamoConfig: number): Observable<OfferedTicket> {
    return this.tickets.get({ idMotiviReclamoConfig }, this.idAnagrafica, 0).pipe(
      map((ticketRemoteData) => ({
        settings: ticketRemoteData.ticketSystemConfiguration,
        definition$: of(ticketRemoteData.motivoReclamo),
        ticketRemoteData,
      })),
    );
  }

  protected open({ ticketRemoteData }: OfferedTicket) {
    const data: TicketButtonDialogData = {
      ...this.formSettings(),
      idMotiviReclamoConfig: this.idMotiviReclamoConfig(),
      ticketRemoteData,
    };
    return this.dialog.open(
      () => import('./ticket-button-dialog.component').then((m) => m.TicketButtonDialogComponent),
      { ...REQUEST_DIALOG, panelClass: [REQUEST_DIALOG.panelClass, 'ticket-button-dialog'], data },
    );
  }
}
