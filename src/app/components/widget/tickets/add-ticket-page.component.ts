/*
 * Loads the configurations of the request types and renders a block for each: its description, if
 * there is one, and a ticket button that gets the configuration's values together with the page's
 * links. Until the configurations have a value, the load state stands in for the whole page, so
 * the link to earlier requests is missing too.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { map } from 'rxjs';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { loadOnce } from '@vesk-common/loading/follow-selection';
import { TicketLinks } from '@vesk-front/requests/models/reclamo-form.models';
import { TicketButtonComponent } from '@vesk-front/ticketing-v2/components/ticket-button/ticket-button.component';

/** The page "Assistenza": buttons for new requests to the retailer, and a link to earlier ones. */
@Component({
  selector: 'app-add-ticket-page',
  imports: [LoadStateComponent, MatButton, RouterLink, TicketButtonComponent],
  template: `
    @if (configs.value(); as configs) {
      <a matButton="outlined" [routerLink]="links()?.storicoReclami">Storico richieste</a>
      @for (config of configs; track $index) {
        @if (config.description) {
          <p>{{ config.description }}</p>
        }
        <zel-ticket-button
          class="wide"
          [idMotiviReclamoConfig]="config.idMotiviReclamoConfigNavigation?.idMotiviReclamoConfig"
          [oggettoDefault]="config.oggettoDefault"
          [descrizioneDefault]="config.descrizioneDefault"
          [links]="links()"
          [smsText]="config.smsText"
          [salvaBozzaEnabled]="config.salvaBozzaEnabled"
          [customMessage]="config.customMessage"
          [buttonLabel]="config.buttonLabel"
        />
      }
    } @else {
      <zel-load-state [of]="configs" />
    }
  `,
  styleUrl: './add-ticket-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddTicketPageComponent {
  /**
   * May be missing. The link to earlier requests then has no target, and the ticket buttons get
   * undefined.
   */
  readonly links = input<TicketLinks>();

  private readonly motivi = inject(MotiviReclamoService);

  protected readonly configs = loadOnce(() =>
    this.motivi.getMobileMotivoReclamoConfigs().pipe(map(({ data }) => data ?? [])),
  );
}
