import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LoadingBarsComponent } from '../loading/components/loading-bars/loading-bars.component';

/** Covers the whole window while it is in the page. */
@Component({
  selector: 'zel-global-loader',
  imports: [LoadingBarsComponent],
  template: `
    <div class="vesk-gl-loader dalo-base-bg">
      <zel-loading-bars class="dalo-svg-fill-primary" />
    </div>
  `,
  styles: `
    div {
      position: fixed;
      inset: 0;
      z-index: 1010000;
      display: grid;
      place-items: center;
    }

    zel-loading-bars {
      width: 36px;
      height: 45px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GlobalLoaderComponent {}
