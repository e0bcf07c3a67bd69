/*
 * Turns the form of a step into a patch for the stored contract. Enabled controls supply values
 * and disabled ones are marked for deletion, so a value entered before its field was disabled
 * doesn't stay behind.
 */
import { FormGroup } from '@angular/forms';
import { QorFormGroup } from '@qor/forms/form-group';
import { enabledValue } from '@qor/forms/form-state';
import { ModelValuePatch } from '../stores/adesione-store/adesione.actions';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';

/** Copies the values of a step into the contract, and deletes its disabled fields there. */
export function patchFrom(form: QorFormGroup): ModelValuePatch {
  // Expects groups that hold controls directly: a disabled `Pod` in `EE` gives `{ EE: { Pod:
  // 'deleted' } }`.
  const disabled = Object.entries(form.controls).map(([group, parts]) => [
    group,
    Object.fromEntries(
      Object.entries((parts as FormGroup).controls)
        .filter(([, control]) => control.disabled)
        .map(([name]) => [name, 'deleted']),
    ),
  ]);
  return new ModelValuePatch(enabledValue(form) as ContrattoAdesione, Object.fromEntries(disabled));
}
