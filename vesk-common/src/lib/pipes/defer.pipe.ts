import { Pipe, PipeTransform } from '@angular/core';
import { Observable, debounceTime, isObservable, of } from 'rxjs';

/** A stream that waits for a pause. A plain value is there at once. */
@Pipe({ name: 'debounce' })
export class DebouncePipe implements PipeTransform {
  transform<T>(value: Observable<T> | T, delay = 100): Observable<T> {
    return isObservable(value) ? value.pipe(debounceTime(delay)) : of(value);
  }
}
