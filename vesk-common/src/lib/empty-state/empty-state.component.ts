import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIconModule } from '@angular/material/icon';

/** Stands in place of what there is none of. */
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
  /** That of the section. */
  readonly icon = input.required<string>();
}
