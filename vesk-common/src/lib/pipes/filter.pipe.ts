import { Pipe, PipeTransform } from '@angular/core';

/** The texts that hold what was typed, in capitals or not. */
@Pipe({ name: 'filter' })
export class FilterPipe implements PipeTransform {
  transform(texts: string[] | null | undefined, search?: string | null): string[] {
    if (!texts || !search) {
      return texts ?? [];
    }
    const searched = search.toLowerCase();
    return texts.filter((text) => text.toLowerCase().includes(searched));
  }
}
