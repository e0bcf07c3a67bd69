/*
 * Joins the `QorFormFields` host directive and a drawn `QorGroup` on one element. The bound form
 * goes to the directive, which runs its rules and attaches its actions to the context around it,
 * and the template reads the form back from there.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { QorResponsiveContainer } from '../grid/responsive-container.directive';
import { QorFormFields } from './form-fields.directive';
import { QorGroup } from './group.component';

/** Draws a form: `[qorFormComponent]="form"`. `[qorFormComponentActions]` are the actions of `QorFormFields`. */
@Component({
  selector: '[qorFormComponent]',
  imports: [QorGroup],
  template: '<qor-group [group]="fields.qorFormFields()" />',
  styles: ':host { display: block }',
  hostDirectives: [
    QorResponsiveContainer,
    {
      directive: QorFormFields,
      inputs: ['qorFormFields: qorFormComponent', 'qorFormFieldsActions: qorFormComponentActions'],
    },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorFormComponentDirective {
  /**
   * The directive is on the same element, so the form needs no second input here.
   */
  protected readonly fields = inject(QorFormFields);
}
