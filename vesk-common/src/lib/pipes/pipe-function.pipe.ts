import { Pipe, PipeTransform } from '@angular/core';

/** Calls a function of the component only when its value changes. */
@Pipe({ name: 'pipeFunction' })
export class PipeFunction implements PipeTransform {
  transform<V, R, C>(value: V, handler: (this: C, value: V) => R, context?: C): R {
    return handler.call(context as C, value);
  }
}
