import type { Provider, Type } from '@angular/core';

/** Widgets that load together with the first use of one of them. */
export interface WidgetModule {
  readonly components: readonly Type<unknown>[];
  /** For pages that create the widgets in a separate injector. Undefined when the root provides everything. */
  readonly providers?: readonly Provider[];
}

export interface LazyWidgetDeclaration {
  /** Selectors, each as an element and as an attribute. */
  widgets: readonly string[];
  loader: () => Promise<WidgetModule>;
}

/** What a feature's `ng.ts` exports for embedding pages. */
export interface WidgetFeature {
  readonly widgets?: readonly Type<unknown>[];
  /** The feature's dialogs. */
  readonly entryComponents?: readonly Type<unknown>[];
  readonly widgetModule?: LazyWidgetDeclaration;
}
