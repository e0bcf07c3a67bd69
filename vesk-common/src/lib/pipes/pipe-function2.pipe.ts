import { Pipe, PipeTransform } from '@angular/core';

/** Calls a function of the component only when its value or another argument changes. */
@Pipe({ name: 'pipeFunction2' })
export class PipeFunction2 implements PipeTransform {
  transform<V, A extends unknown[], R>(value: V, handler: (value: V, ...rest: A) => R, ...rest: A): R {
    return handler(value, ...rest);
  }
}
