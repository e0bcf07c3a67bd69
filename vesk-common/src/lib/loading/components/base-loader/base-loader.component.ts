import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatProgressBar } from '@angular/material/progress-bar';
import { LoadingBarsComponent } from '../loading-bars/loading-bars.component';

/** Shows that something is loading. It covers its parent, or stands in the page if `isAbsolute` is false. */
@Component({
  selector: 'zel-loader',
  imports: [LoadingBarsComponent, MatProgressBar],
  template: `
    @if (message()) {
      <p>{{ message() }}</p>
    }
    @if (percentage(); as percentage) {
      <mat-progress-bar mode="determinate" [value]="percentage" aria-label="Caricamento in corso" />
    } @else {
      <zel-loading-bars class="dalo-svg-fill-icon" />
    }
  `,
  styleUrl: './base-loader.component.scss',
  host: { '[hidden]': '!isLoading()', '[class.absolute]': 'isAbsolute()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BaseLoaderComponent {
  readonly isLoading = input<boolean | null>();
  readonly isAbsolute = input(true);
  readonly progessPerc = input<number | null | undefined>(0);
  readonly message = input<string | null>();

  /** Undefined or 0 before a job reports its progress, and null at its end. */
  protected readonly percentage = computed(() => (this.progessPerc() === 100 ? null : this.progessPerc()));
}
