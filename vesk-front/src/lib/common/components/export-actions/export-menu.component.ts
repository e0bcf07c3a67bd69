/*
 * Draws a button with a menu of formats and emits the one that is chosen. On a click the menu is
 * told to close before the format goes out, so the parent can open a dialog in its handler. The
 * export itself is up to the parent.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatMenuModule } from '@angular/material/menu';

/** A menu of export formats, for the header of a table. */
@Component({
  selector: 'zel-export-menu',
  imports: [MatIcon, MatIconButton, MatMenuModule],
  template: `
    <button matIconButton type="button" aria-label="Altre azioni" [matMenuTriggerFor]="menu">
      <mat-icon fontSet="material-icons-round">more_vert</mat-icon>
    </button>
    <mat-menu #menu xPosition="before">
      <!-- The menu closes first, because the dialog of an export returns the focus to the element that had it. -->
      @for (format of formats(); track format) {
        <button
          mat-menu-item
          type="button"
          [disabled]="disabled()"
          (click)="menu.closed.emit(); export.emit(format)"
        >
          {{ format }}
        </button>
      }
    </mat-menu>
  `,
  // Centred on the search field, which is higher.
  styles: ':host { display: flex; align-items: center; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExportMenuComponent {
  /**
   * Each text is both the label of an item and the value that is emitted, so a parent that tells
   * formats apart compares these same texts. They should differ, as the list is tracked by them.
   */
  readonly formats = input<readonly string[]>(['Esporta in Excel']);
  /**
   * Disables the items, while the menu itself can still be opened.
   */
  readonly disabled = input(false);
  /** The chosen format. */
  readonly export = output<string>();
}
