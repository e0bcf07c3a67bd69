import { Directive, TemplateRef, inject, input } from '@angular/core';
import { DetailSourceField } from '../models/detail-config';

interface DetailFieldContext {
  field: DetailSourceField;
  dataSet?: object;
}

/** A template for the named field of `vesk-detail`, placed directly inside it. */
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
