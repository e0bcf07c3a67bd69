import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { QorListItem } from './list-item';

/** The lines of a choice, in the list and once it is chosen. */
@Component({
  selector: 'qor-list-item-lines',
  template: `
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
  readonly useMeta = input(false);
}
