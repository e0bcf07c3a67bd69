import { AbstractControl } from '@angular/forms';
import { Observable, merge, tap } from 'rxjs';

/** While subscribed, checks a control again whenever one of the others changes. */
export function createFormControlDependency(
  target: AbstractControl,
  ...dependencies: AbstractControl[]
): Observable<unknown> {
  return merge(...dependencies.map(({ valueChanges }) => valueChanges)).pipe(
    tap(() => target.updateValueAndValidity()),
  );
}
