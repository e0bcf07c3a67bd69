import { FormGroup } from '@angular/forms';
import { QorFormGroup } from '@qor/forms/form-group';
import { enabledValue } from '@qor/forms/form-state';
import { ModelValuePatch } from '../stores/adesione-store/adesione.actions';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** What a step says of the contract. What its rules have closed is no part of it. */
export function patchFrom(form: QorFormGroup): ModelValuePatch {
  const closed = Object.entries(form.controls).map(([group, parts]) => [
    group,
    Object.fromEntries(
      Object.entries((parts as FormGroup).controls)
        .filter(([, control]) => control.disabled)
        .map(([name]) => [name, 'deleted']),
    ),
  ]);
  return new ModelValuePatch(enabledValue(form) as ContrattoAdesione, Object.fromEntries(closed));
}
