import { Directive, TemplateRef, inject, input } from '@angular/core';
import { ItemRows } from './item-rows';

interface ItemContext<T> {
  $implicit: T;
  /** True for the card in the middle of a carousel. */
  isCurrent: boolean;
}

/** The template for each row of a list or a carousel: `*appItem="let invoice of invoices"`. */
@Directive({ selector: '[appItem]' })
export class ItemDirective<T> {
  readonly appItemOf = input.required<ItemRows<T>>();

  readonly template = inject<TemplateRef<ItemContext<T>>>(TemplateRef);

  static ngTemplateContextGuard<T>(_: ItemDirective<T>, _context: unknown): _context is ItemContext<T> {
    return true;
  }
}
