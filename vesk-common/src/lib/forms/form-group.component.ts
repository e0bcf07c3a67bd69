import { ChangeDetectionStrategy, Component, effect, input, untracked } from '@angular/core';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { QorFormGroup } from '@qor/forms/form-group';

/** Draws a group that `QorFormsService` made, to fill it in or to read it. */
@Component({
  selector: 'qor-form-group',
  imports: [QorFormComponentDirective],
  template: '<div [qorFormComponent]="group()"></div>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorFormGroupComponent {
  readonly group = input.required<QorFormGroup>();
  readonly readonly = input(false);

  constructor() {
    effect(() => {
      const [group, readonly] = [this.group(), this.readonly()];
      untracked(() => group.setReadonly(readonly));
    });
  }
}
