/*
 * Shows in one line where a request stands: a loader, the state, date and number of a saved
 * request, or the text for a new one. The names of the states are looked up only once there is a
 * request, and the name that fits its state is then picked from them.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { MatTooltip } from '@angular/material/tooltip';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { LookupService } from '@vesk-common/lookup';
import { FormatDatePipe } from '@vesk-common/pipes/format-date.pipe';
import { VeskTimeAgoPipe } from '@vesk-common/pipes/vesk-time-ago.pipe';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { followSelection } from '@vesk-common/loading/follow-selection';

/** The state of a request, its date and its number. */
@Component({
  selector: 'zel-reclamo-standing',
  imports: [BaseLoaderComponent, FormatDatePipe, MatIcon, MatTooltip, VeskTimeAgoPipe],
  template: `
    <mat-icon fontSet="material-icons-round">access_time</mat-icon>
    @if (isLoading()) {
      <zel-loader [isAbsolute]="false" [isLoading]="true" />
    } @else if (reclamo(); as reclamo) {
      <p>
        @if (stati.value()) {
          <strong>{{ stato() }}.</strong>&ngsp;
        }
        @if (reclamo.datpmo; as day) {
          <span [matTooltip]="'Creata il ' + (day | formatDate) + ' alle ' + (day | formatDate: 'H:mm')"
            >Creata {{ day | veskTimeAgo }}.</span
          >&ngsp;
        }
        Riferimento #{{ reclamo.idreclamo }}
      </p>
    } @else {
      <p>Nuova richiesta</p>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 8px;
      // The height of the loader.
      min-height: 30px;
      color: var(--mat-sys-on-surface-variant);
    }

    mat-icon {
      flex: none;
    }

    p {
      margin: 0;
      font: var(--mat-sys-body-medium);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoStandingComponent {
  /** Absent until the request is saved. */
  readonly reclamo = input.required<Reclamo | undefined>();
  /**
   * Counts only while there is no request: saving one that is already there doesn't bring back the
   * loader.
   */
  readonly isSaving = input.required<boolean>();

  private readonly lookup = inject(LookupService);

  /** If the names of the states can't be loaded, the rest is shown without them. */
  protected readonly stati = followSelection(
    () => Boolean(this.reclamo()) || null,
    () => this.lookup.getStatiReclamo(),
  );
  /**
   * The ids of the lookup go through Number because === converts nothing: an entry with the id '3'
   * fits the state 3 only this way. Without a fitting entry, or with an empty description, the
   * text is "In bozza". The template shows it only when the names are there, so a failed lookup
   * doesn't make a sent request look like a draft.
   */
  protected readonly stato = computed(
    () =>
      this.stati.value()?.find(({ id }) => Number(id) === this.reclamo()?.idstatoReclamo)?.description ||
      'In bozza',
  );
  /**
   * What the loader waits for changes with the first save. A new request shows "Nuova richiesta",
   * then the loader while it is saved; once reclamo is set, the loader stands for the names of the
   * states.
   */
  protected readonly isLoading = computed(() => (this.reclamo() ? this.stati.isLoading() : this.isSaving()));
}
