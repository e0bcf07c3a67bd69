import { Directive, TemplateRef, inject, input } from '@angular/core';
import { DetailSourceGroup } from '../models/detail-config';

interface DetailGroupContext {
  group: DetailSourceGroup;
  dataSet?: object;
}

/** A template for the title of the named group of `vesk-detail`, placed directly inside it. */
@Directive({ selector: '[veskDetailGroupTitle]' })
export class VeskDetailGroupTitleDirective {
  readonly veskDetailGroupTitle = input.required<string>();
  readonly template = inject<TemplateRef<DetailGroupContext>>(TemplateRef);

  static ngTemplateContextGuard(
    _: VeskDetailGroupTitleDirective,
    _context: unknown,
  ): _context is DetailGroupContext {
    return true;
  }
}
