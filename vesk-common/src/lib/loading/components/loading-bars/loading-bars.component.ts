import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Three bars that rise and fall in turn, in the colour that their host fills with. */
@Component({
  selector: 'zel-loading-bars',
  template: `
    <svg viewBox="0 0 24 30" role="img" aria-label="Caricamento in corso">
      <rect x="0" />
      <rect x="8" />
      <rect x="16" />
    </svg>
  `,
  styleUrl: './loading-bars.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingBarsComponent {}
