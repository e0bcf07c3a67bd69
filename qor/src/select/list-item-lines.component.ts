/*
 * Draws one item as an optional icon and its label, followed by small lines for the description
 * and the meta texts, which appear only if their input is on and the item has them.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { QorListItem } from './list-item';

/** The lines of a choice, in the open list and in the closed select. */
@Component({
  selector: 'qor-list-item-lines',
  imports: [MatIcon],
  template: `
    @if (item().icon; as icon) {
      <mat-icon fontSet="material-icons-round">{{ icon }}</mat-icon>
    }
    {{ item().label }}
    @if (useDescription() && item().description) {
      <small>{{ item().description }}</small>
    }
    @if (useMeta()) {
      @for (line of item().meta; track $index) {
        <small>{{ line }}</small>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }

    mat-icon {
      width: 20px;
      height: 20px;
      font-size: 20px;
      vertical-align: text-bottom;
    }

    small {
      display: block;
      font: var(--mat-sys-body-small);
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorListItemLines {
  readonly item = input.required<QorListItem>();
  readonly useDescription = input(false);
  /**
   * Independent of useDescription. The lines are tracked by their position, so an item may hold
   * the same line twice.
   */
  readonly useMeta = input(false);
}
