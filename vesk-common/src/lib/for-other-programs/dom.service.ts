import { ApplicationRef, DOCUMENT, Injectable, Type, createComponent, inject } from '@angular/core';

/** How long a component stays in the page, in milliseconds. */
const SHOWN_FOR = 3000;

/** Shows a component for a moment at the end of the page. */
@Injectable({ providedIn: 'root' })
export class DomService {
  private readonly appRef = inject(ApplicationRef);
  private readonly document = inject(DOCUMENT);
  private lastId = 0;

  /** Returns the id of the component's element. */
  appendComponentToBody(componentType: Type<unknown>, attachToView = true, autoDestroy = true): string {
    const component = createComponent(componentType, { environmentInjector: this.appRef.injector });
    if (attachToView) {
      this.appRef.attachView(component.hostView);
    }
    const element: HTMLElement = component.location.nativeElement;
    // Two components of the same millisecond get different ids.
    this.lastId = Math.max(Date.now(), this.lastId + 1);
    element.id = String(this.lastId);
    this.document.body.append(element);

    setTimeout(() => {
      if (attachToView) {
        this.appRef.detachView(component.hostView);
      }
      if (autoDestroy) {
        component.destroy();
        element.remove();
      }
    }, SHOWN_FOR);
    return element.id;
  }

  removeElementFromBody(id: string): boolean {
    const element = this.document.getElementById(id);
    element?.remove();
    return element !== null;
  }
}
