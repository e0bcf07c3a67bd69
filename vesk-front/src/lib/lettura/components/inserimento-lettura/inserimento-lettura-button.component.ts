/*
 * Draws the opener as a picture card or as a filled button and reports a click through openModal;
 * opening the form is left to the parent.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatRipple } from '@angular/material/core';
import { publicAsset } from '@vesk-common/page/public-asset';

/** The button that opens the form for a new reading. */
@Component({
  selector: 'zel-inserimento-lettura-button',
  imports: [MatButton, MatRipple],
  template: `
    @if (useCard()) {
      <button type="button" class="reading-card" matRipple (click)="openModal.emit()">
        <img [src]="picture" alt="" width="62" height="50" />
        Inserisci lettura
      </button>
    } @else {
      <button
        type="button"
        matButton="filled"
        disabledInteractive
        [disabled]="disabled()"
        (click)="openModal.emit()"
      >
        Inserisci lettura
      </button>
    }
  `,
  styleUrl: './inserimento-lettura-button.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoLetturaButtonComponent {
  readonly useCard = input(false);
  /**
   * Applies to the filled button, where disabledInteractive keeps it focusable while it is
   * disabled.
   */
  readonly disabled = input(false);
  /**
   * Carries no value, so the parent must already know for which supplies the form opens.
   */
  readonly openModal = output<void>();

  protected readonly picture = publicAsset('icon-readings.svg');
}
