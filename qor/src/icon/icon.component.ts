import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

/** Draws the icon that a text such as "icon:notifications_active:gray" names, with its colour. */
@Component({
  selector: 'qor-icon',
  imports: [MatIcon],
  template: `<mat-icon fontSet="material-icons-round">{{ parts()[1] }}</mat-icon>`,
  styles: `
    :host(.gray) {
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  host: { '[class]': 'parts()[2]' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorIconComponent {
  readonly icon = input.required<string>();

  protected readonly parts = computed(() => this.icon().split(':'));
}
