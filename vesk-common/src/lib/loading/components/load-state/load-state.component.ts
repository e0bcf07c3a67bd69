import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { EmptyStateComponent } from '../../../empty-state/empty-state.component';
import { Loaded } from '../../loaded';
import { LoadingBarsComponent } from '../loading-bars/loading-bars.component';

/**
 * Shown in place of data from the server: says that it is loading or has failed, and otherwise shows its own content,
 * which says that there is none.
 */
@Component({
  selector: 'zel-load-state',
  imports: [EmptyStateComponent, LoadingBarsComponent, MatButtonModule],
  template: `
    @if (of()?.isLoading()) {
      <zel-loading-bars class="dalo-svg-fill-icon" />
    } @else if (of()?.hasFailed()) {
      <div class="failure">
        @if (line()) {
          <p>{{ failure() }}</p>
        } @else {
          <zel-empty-state icon="sync_problem">{{ failure() }}</zel-empty-state>
        }
        <button matButton type="button" (click)="of()?.reload()">Riprova</button>
      </div>
    } @else {
      <ng-content />
    }
  `,
  styleUrl: './load-state.component.scss',
  host: {
    '[class.line]': 'line()',
    '[class.is-loading]': 'of()?.isLoading()',
    '[class.has-failed]': 'of()?.hasFailed()',
    'aria-live': 'polite',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadStateComponent {
  readonly of = input.required<Loaded | undefined>();
  /** Shows a failure in one line, for sections and below existing rows. */
  readonly line = input(false, { transform: booleanAttribute });
  readonly failure = input('Si è verificato un errore inatteso');
}
