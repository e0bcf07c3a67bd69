import { FormArray } from '@angular/forms';

/** Moves a control to another place; those in between move one place towards where it stood. */
export function moveItemInFormArray(array: FormArray, from: number, to: number): void {
  const last = array.length - 1;
  const end = Math.min(to, last);
  const step = to > from ? 1 : -1;
  for (let place = Math.min(from, last); place !== end; place += step) {
    const moved = array.at(place);
    array.setControl(place, array.at(place + step));
    array.setControl(place + step, moved);
  }
}
