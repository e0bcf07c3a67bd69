/*
 * Shows the name and id of the current customer record on a button that opens the switch to
 * another one. The session and the wanted tags decide which records are on offer, and their number
 * decides the label, the icon and whether the button can be pressed. The click hands the same list
 * to the record switch, which does the rest.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatTooltip } from '@angular/material/tooltip';
import { Store } from '@ngrx/store';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { anagraficheAmministrabili, injectRecordSwitch } from '../../record-switch';

/** Shows the current customer record, and lets the user choose another one. */
@Component({
  selector: 'zel-anagrafica-corrente, [zel-anagrafica-corrente]',
  imports: [MatButton, MatIcon, MatTooltip],
  template: `
    @let record = auth().anagrafica;
    <span class="anagrafica-corrente__label" [class.has-children]="hasChoice()">
      {{ anagrafiche().length ? 'Stai amministrando:' : 'Anagrafica corrente:' }}
    </span>
    <button
      class="anagrafica-corrente__button"
      matButton="outlined"
      type="button"
      [disabled]="!hasChoice()"
      [matTooltip]="(record?.ragSoc ? record?.ragSoc + ' - ' : '') + (record?.idAnagrafica ?? '')"
      (click)="openCambioAnagraficaModal()"
    >
      <span class="anagrafica-corrente__text" [class.with-icon]="hasChoice()">
        <span class="anagrafica-corrente__ragsoc">{{ record?.ragSoc }}</span><span
          class="anagrafica-corrente__idanagrafica"
          >&nbsp;- {{ record?.idAnagrafica }}</span
        >
      </span>
      @if (hasChoice()) {
        <mat-icon iconPositionEnd class="anagrafica-corrente__icon" fontSet="material-icons-round"
          >unfold_more</mat-icon
        >
      }
    </button>
  `,
  styles: `
    // The disabled button stays readable, because it shows the name of the record.
    :host {
      --mat-button-outlined-disabled-label-text-color: var(--mat-sys-on-surface);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AnagraficaCorrenteComponent {
  /** Tags that a record must carry to be chosen here. */
  readonly stickers = input<StickersSelection | null>();

  /**
   * Obtained here because injection works only while the component is being built; the function it
   * returns can then be called at a click.
   */
  private readonly openSwitch = injectRecordSwitch();

  protected readonly auth = inject(Store).selectSignal(getAuth);
  /**
   * Worked out again when the session or the tags change, so the button and the dialog offer the
   * same records.
   */
  protected readonly anagrafiche = computed(() => anagraficheAmministrabili(this.auth(), this.stickers()));
  /**
   * With one record the label already says "Stai amministrando:", but the button stays disabled,
   * as there is nothing to switch to. From two on it opens the dialog.
   */
  protected readonly hasChoice = computed(() => this.anagrafiche().length > 1);

  openCambioAnagraficaModal(): void {
    this.openSwitch(this.anagrafiche());
  }
}
