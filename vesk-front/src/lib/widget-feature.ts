import type { Provider, Type } from '@angular/core';

/** The widget classes of a part of the program that pages load when they need it. */
export interface WidgetModule {
  readonly components: readonly Type<unknown>[];
  /** For pages that make the widgets in an injector of their own. Without one, the root has them all. */
  readonly providers?: readonly Provider[];
}

export interface LazyWidgetDeclaration {
  /** Selectors, each as an element and as an attribute. */
  widgets: readonly string[];
  loader: () => Promise<WidgetModule>;
}

/** What a feature publishes in its `ng.ts`. */
export interface WidgetFeature {
  readonly widgets?: readonly Type<unknown>[];
  /** Its dialogs. */
  readonly entryComponents?: readonly Type<unknown>[];
  readonly widgetModule?: LazyWidgetDeclaration;
}
