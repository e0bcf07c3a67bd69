/*
 * Draws a ticked checkbox labelled with the count, the parent's own buttons, and a progress bar
 * during a download. It keeps no selection itself: a click on the checkbox emits `clear`, and the
 * parent has to drop the rows and pass in the new count.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatProgressBar } from '@angular/material/progress-bar';

/** Shows how many rows of a table are selected, beside buttons that act on them. */
@Component({
  selector: 'vesk-selection-bar',
  imports: [MatCheckbox, MatProgressBar],
  template: `
    <mat-checkbox checked [aria-label]="'Deseleziona tutto: ' + text()" (change)="clear.emit()">
      {{ text() }}
    </mat-checkbox>
    <ng-content />
    @if (isDownloading()) {
      <mat-progress-bar mode="indeterminate" aria-label="Download in corso" />
    }
  `,
  styleUrl: './selection-bar.component.scss',
  host: { role: 'toolbar', '[attr.aria-label]': 'label()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectionBarComponent {
  readonly label = input.required<string>();
  readonly count = input.required<number>();
  /** The most rows that can be selected. */
  readonly limit = input<number>();
  readonly isDownloading = input(false);
  readonly clear = output();

  /**
   * With a limit of 2, a count of 2 reads "2 (massimo)" and a count of 1 reads "1". Without a
   * limit, a count never equals undefined.
   */
  protected readonly text = computed(() =>
    this.count() === this.limit() ? `${this.count()} (massimo)` : String(this.count()),
  );
}
