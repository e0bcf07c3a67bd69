/*
 * Builds the multiple select for the subjects of a request, with buttons to select all or none
 * where more than one may be chosen. The validator of the field also decides whether "select all"
 * is offered, so the limit is kept in one place.
 */
import { AbstractControl, ValidatorFn } from '@angular/forms';
import { Observable, startWith } from 'rxjs';
import { QorControlAction, QorControlActionMode } from '@qor/forms/control-actions.component';
import { SelectConfig } from '@qor/forms/fields/field.component';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlOptions, QorFormControl } from '@qor/forms/form-control';
import { QorListItem } from '@qor/select/list-item';

/** All of them only where so many may be chosen. */
function allOrNone(check: ValidatorFn): readonly QorControlAction[] {
  return [
    {
      mode: QorControlActionMode.Edit,
      icon: 'done_all',
      label: 'Seleziona tutte',
      // Tries the validator on a stand-alone object that has a value and nothing else, so it may
      // read only value. With a limit of 3 and 5 items it returns an error, and the button isn't
      // offered.
      isOffered: (control) => !check({ value: allOf(control) } as AbstractControl),
      action: (control) => choose(control, allOf(control)),
    },
    {
      mode: QorControlActionMode.Edit,
      icon: 'remove_done',
      label: 'Deseleziona tutte',
      action: (control) => choose(control, []),
    },
  ];
}

/** What a request is about. Also where only one can be chosen, the control holds a list. */
export function subjectsSelect(
  form: QorFormBuilder,
  label: string,
  items$: Observable<QorListItem<number>[]>,
  max: number | null | undefined,
  options: ControlOptions & SelectConfig & { validators: ValidatorFn },
) {
  // No maximum means no limit, so null gives true and 1 gives false. The null put before the items
  // stands for a list that hasn't arrived yet. The caller's options are spread last and win over
  // the ones set here.
  const takesSeveral = (max ?? Infinity) > 1;
  return form.selectMultiple<number>(null, label, items$.pipe(startWith(null)), {
    useMeta: true,
    dropMissing: true,
    triggerMode: takesSeveral ? 'full' : 'default',
    actions: takesSeveral ? allOrNone(options.validators) : undefined,
    ...options,
  });
}

const allOf = (control: QorFormControl) => control.items().map(({ value }) => value);

function choose(control: QorFormControl, values: readonly unknown[]): void {
  // setValue alone leaves a control pristine, so the change is marked as the customer's own.
  control.setValue(values);
  control.markAsDirty();
}
