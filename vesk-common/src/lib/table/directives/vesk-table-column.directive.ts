import { Directive, TemplateRef, inject, input } from '@angular/core';

/**
 * Draws the cells of one column of a table:
 * `<ng-template veskTableColumn="stato" [of]="rows()" let-row>{{ row.stato }}</ng-template>`
 */
@Directive({ selector: 'ng-template[veskTableColumn]' })
export class VeskTableColumnDirective<T> {
  /** The column's id. */
  readonly veskTableColumn = input.required<string>();
  /** Replaces the column's configured label. */
  readonly label = input<string>();
  /** The table's rows. Only their type is used: the template's `row` gets it. */
  readonly of = input<readonly T[] | null>();

  readonly template = inject<TemplateRef<{ $implicit: T }>>(TemplateRef);

  static ngTemplateContextGuard<T>(
    _directive: VeskTableColumnDirective<T>,
    _context: unknown,
  ): _context is { $implicit: T } {
    return true;
  }
}
