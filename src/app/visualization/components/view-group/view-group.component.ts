import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

@Component({
  selector: 'app-view-group',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewGroupComponent {
  readonly viewGroupId = input.required<string>();
  readonly suppressTitle = input(false);
  readonly externalFornituraSelector = input<boolean>();
  readonly fornituraUtilityConstraint = input<ReadonlySet<string>>();
  readonly title = output<string>();
}
