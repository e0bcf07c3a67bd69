import { ChangeDetectionStrategy, Component, ElementRef, inject, signal, viewChild } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { MatIconModule } from '@angular/material/icon';
import { VeskDaloTableComponent } from '../vesk-dalo-table/vesk-dalo-table.component';

/**
 * A magnifier in a table's head that opens a field to search the rows. The table may be part of a form in a dialog, so
 * Enter must not send that form, and Escape must not close that dialog.
 */
@Component({
  selector: 'vesk-dalo-table-ft-filter',
  imports: [MatButtonModule, MatIconModule],
  template: `
    <input
      #field
      class="app-search"
      type="search"
      aria-label="Cerca nella tabella"
      [inert]="!shown()"
      [class.shown]="shown()"
      [value]="table.searchText()"
      (input)="table.searchText.set(field.value)"
      (keydown.enter)="$event.preventDefault()"
      (keydown.escape)="$event.stopPropagation(); toggle(); magnifier.focus()"
    />
    <button
      #magnifier
      matIconButton
      type="button"
      aria-label="Cerca"
      [attr.aria-expanded]="shown()"
      (click)="toggle()"
    >
      <mat-icon fontSet="material-icons-round">search</mat-icon>
    </button>
  `,
  styleUrl: './dalo-table-fulltext-filter.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[hidden]': '!table.searchable()' },
})
export class DaloTableFulltextFilterComponent {
  protected readonly table = inject(VeskDaloTableComponent);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  protected readonly shown = signal(false);

  toggle(): void {
    this.shown.update((shown) => !shown);
    if (this.shown()) {
      const field = this.field().nativeElement;
      field.inert = false;
      field.focus();
    } else {
      this.table.searchText.set('');
    }
  }
}
