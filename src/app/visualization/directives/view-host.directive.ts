import { Directive, ViewContainerRef, inject } from '@angular/core';

/** Marks where a view creates its widget. */
@Directive({ selector: '[appViewHost]' })
export class ViewHostDirective {
  readonly viewContainerRef = inject(ViewContainerRef);
}
