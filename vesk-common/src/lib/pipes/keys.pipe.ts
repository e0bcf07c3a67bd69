/*
 * Gives an object's own enumerable keys as a list, empty for null or undefined.
 */
import { Pipe, PipeTransform } from '@angular/core';

@Pipe({ name: 'keys' })
export class KeysPipe implements PipeTransform {
  transform(record: object | null | undefined): string[] {
    return Object.keys(record ?? {});
  }
}
