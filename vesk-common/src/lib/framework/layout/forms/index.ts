import { QorControlActionsComponent } from '@qor/forms/control-actions.component';
import { QorControlRenderer } from '@qor/forms/control-renderer';
import { FormFieldWasValidatedAsyncDirective } from '@qor/forms/fields/was-validated-async.directive';
import { QorFormGroupComponent } from './form-group.component';

export const QOR_FORMS_DECLARATIONS = [
  QorFormGroupComponent,
  QorControlRenderer,
  QorControlActionsComponent,
  FormFieldWasValidatedAsyncDirective,
];
