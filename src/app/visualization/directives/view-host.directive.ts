import { Directive, ViewContainerRef, inject } from '@angular/core';

/** The place at which a view creates its widget. */
@Directive({ selector: '[appViewHost]' })
export class ViewHostDirective {
  readonly viewContainerRef = inject(ViewContainerRef);
}
