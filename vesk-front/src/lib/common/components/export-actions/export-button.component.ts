/*
 * Draws a button that emits when it is pressed and swaps its label for a spinner while an export
 * runs. It keeps no state of its own: the parent starts the export and reports through the inputs
 * whether it is running.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';

/** Starts an export, and shows while it is running. */
@Component({
  selector: 'zel-export-button',
  imports: [MatButton, MatProgressSpinner],
  template: `
    <button matButton="tonal" type="button" [disabled]="disabled() || isExporting()" (click)="export.emit()">
      @if (isExporting()) {
        <mat-spinner diameter="16" strokeWidth="2" aria-hidden="true" />
        Esportazione in corso …
      } @else {
        {{ label() }}
      }
    </button>
  `,
  styles: `
    mat-spinner {
      display: inline-block;
      margin-inline-end: 8px;
      vertical-align: middle;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExportButtonComponent {
  readonly label = input('Esporta in Excel');
  /**
   * The parent has to set this back to false when the export ends or fails, because the button
   * stays disabled until then.
   */
  readonly isExporting = input(false);
  readonly disabled = input(false);
  readonly export = output();
}
