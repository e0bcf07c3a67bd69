import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TicketLinks } from '@vesk-front/ticketing/models/reclamo-form.models';

/** Opens a new request of one type, where it is open to this customer. */
@Component({
  selector: 'zel-ticket-button, [zel-ticket-button]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketButtonComponent {
  readonly idMotiviReclamoConfig = input.required<number>();
  readonly oggettoDefault = input<string | null>();
  readonly descrizioneDefault = input<string | null>();
  readonly links = input<TicketLinks | null>();
  readonly smsText = input<string | null>();
  readonly salvaBozzaEnabled = input<boolean | null>();
  /** HTML above the form. */
  readonly customMessage = input<string | null>();
  readonly buttonLabel = input<string | null>();
}
