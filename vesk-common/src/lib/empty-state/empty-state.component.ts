import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIconModule } from '@angular/material/icon';

/** Tells the customer that there is nothing to show. */
@Component({
  selector: 'zel-empty-state',
  imports: [MatIconModule],
  template: `
    <mat-icon fontSet="material-icons-round">{{ icon() }}</mat-icon>
    <p><ng-content /></p>
  `,
  styleUrl: './empty-state.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmptyStateComponent {
  /** The icon of the app's section. */
  readonly icon = input.required<string>();
}
