import { ChangeDetectionStrategy, Component, input } from '@angular/core';

@Component({
  selector: 'app-icon',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'vesk-app-icon' },
})
export class VeskAppIconComponent {
  readonly icon = input<string>();
  readonly explicitType = input<'svg' | 'iconFont'>('svg');
}
