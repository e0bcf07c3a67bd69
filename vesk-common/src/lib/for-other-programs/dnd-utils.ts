import { FormArray } from '@angular/forms';

/** Moves a control to another index. The controls in between move by one. */
export function moveItemInFormArray(array: FormArray, from: number, to: number): void {
  const last = array.length - 1;
  const end = Math.min(to, last);
  const step = to > from ? 1 : -1;
  for (let index = Math.min(from, last); index !== end; index += step) {
    const moved = array.at(index);
    array.setControl(index, array.at(index + step));
    array.setControl(index + step, moved);
  }
}
