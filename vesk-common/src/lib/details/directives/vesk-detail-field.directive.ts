import { Directive, TemplateRef, inject, input } from '@angular/core';
import { DetailSourceField } from '../models/detail-config';

interface DetailFieldContext {
  field: DetailSourceField;
  dataSet?: object;
}

/** Draws the field that it names in place of `vesk-detail`, directly inside it. */
@Directive({ selector: '[veskDetailField]' })
export class VeskDetailFieldDirective {
  readonly veskDetailField = input.required<string>();
  readonly template = inject<TemplateRef<DetailFieldContext>>(TemplateRef);

  static ngTemplateContextGuard(
    _: VeskDetailFieldDirective,
    _context: unknown,
  ): _context is DetailFieldContext {
    return true;
  }
}
