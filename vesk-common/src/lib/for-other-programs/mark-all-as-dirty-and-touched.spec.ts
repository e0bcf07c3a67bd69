import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { markAllAsDirtyAndTouched } from './mark-all-as-dirty-and-touched';

it('marks every field of a form, also in nested groups and arrays', () => {
  const field = new FormControl('');
  const inner = new FormGroup({ rows: new FormArray([new FormGroup({ field })]) });
  const form = new FormGroup({ inner });

  markAllAsDirtyAndTouched(inner);

  for (const control of [form, inner, inner.controls.rows, field]) {
    expect([control.dirty, control.touched]).toEqual([true, true]);
  }
});
