/*
 * Connects the new-password field to the form renderer. It passes on the control that it gets from
 * the renderer, together with the label, and adds no logic of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { QorFormControl } from '@qor/forms/form-control';
import { NewPasswordFieldComponent } from '../new-password-field/new-password-field.component';

@Component({
  selector: 'zel-password-field',
  imports: [NewPasswordFieldComponent],
  template: '<zel-new-password-field [control]="_control" [label]="_control.label" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PasswordFieldComponent extends QorFormControlRendererBase<null, QorFormControl<string | null>> {}
