import { Directive, TemplateRef, inject, input } from '@angular/core';
import { DetailSourceGroup } from '../models/detail-config';

interface DetailGroupContext {
  group: DetailSourceGroup;
  dataSet?: object;
}

/** Draws the title of the group that it names in place of `vesk-detail`, directly inside it. */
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
