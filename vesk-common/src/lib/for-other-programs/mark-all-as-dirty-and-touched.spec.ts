/*
 * Compares the two marking functions, which differ in validation and in their effect on the form
 * around.
 */
import { AbstractControl, FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { checkAllAsDirtyAndTouched, markAllAsDirtyAndTouched } from './mark-all-as-dirty-and-touched';

it('marks every field of a form, also in nested groups and arrays', () => {
  const field = new FormControl('');
  const inner = new FormGroup({ rows: new FormArray([new FormGroup({ field })]) });
  const form = new FormGroup({ inner });

  // Starts at the inner group, yet the outer form is marked too, because Angular passes both marks
  // up to the parents.
  markAllAsDirtyAndTouched(inner);

  for (const control of [form, inner, inner.controls.rows, field]) {
    expect([control.dirty, control.touched]).toEqual([true, true]);
  }
});

it('marks and checks every field of a form, but not the form around it', () => {
  const field = new FormControl('');
  const inner = new FormGroup({ rows: new FormArray([field]) });
  const form = new FormGroup({ inner });
  // Added after creation, the validator has not run yet, so the field still counts as valid.
  field.addValidators(Validators.required);

  checkAllAsDirtyAndTouched(inner);

  const state = ({ dirty, touched, valid }: AbstractControl) => [dirty, touched, valid];
  // Children are checked first, so the field's error also makes its array and group invalid.
  expect([field, inner.controls.rows, inner].map(state)).toEqual(Array(3).fill([true, true, false]));
  expect(state(form)).toEqual([false, false, true]);
});
