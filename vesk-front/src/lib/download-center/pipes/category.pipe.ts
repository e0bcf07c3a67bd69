import { Pipe, PipeTransform, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, catchError, map } from 'rxjs';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';

/**
 * The name of a category; undefined until the names have loaded. Each instance loads them, so components with many
 * documents provide a single one.
 */
@Pipe({ name: 'categoryName', pure: false })
export class CategoryPipe implements PipeTransform {
  private readonly names = toSignal(
    inject(LookupService)
      .getDownloadCenterCategories()
      .pipe(
        map((categories) => new Map(categories.map(({ id, description }) => [String(id), description]))),
        catchError(() => EMPTY),
      ),
  );

  transform(id: number | string): string | undefined {
    return this.names()?.get(String(id));
  }
}
