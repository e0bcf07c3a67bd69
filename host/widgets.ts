import { Type, reflectComponentType } from '@angular/core';
import { EntryComponents, LazyModules, WIDGET_FEATURES, WidgetFeature } from '@vesk-front-root/public-api';

/** A selector names the element first, then the attribute that does the same. */
const elementOf = (selector: string) => selector.split(',')[0];

const elementName = (widget: Type<unknown>) => elementOf(reflectComponentType(widget)?.selector ?? '');

const elementNames = ({ entryComponents = [], widgets = [], widgetModule }: WidgetFeature) => [
  ...widgets.map(elementName),
  ...entryComponents.map(elementName),
  ...(widgetModule?.widgets.map(elementOf) ?? []),
];

/** What these show needs nobody to be signed in. */
const OPEN_FEATURES = ['adesione', 'auth', 'common', 'demo', 'moduli', 'profilo', 'tolvamo', 'user-info'];

export const needsSession = (name: string) =>
  WIDGETS.some(({ feature, names }) => names.includes(name) && !OPEN_FEATURES.includes(feature));

/** The element names of each feature's widgets. */
export const WIDGETS = Object.entries(WIDGET_FEATURES).map(([feature, published]) => ({
  feature,
  names: elementNames(published),
}));

/** The widget of an element name; those of lazy modules are loaded now. */
export async function findWidget(name: string): Promise<Type<unknown> | undefined> {
  const lazy = LazyModules.find(({ widgets }) => widgets.some((selector) => elementOf(selector) === name));
  const published = lazy ? (await lazy.loader()).components : EntryComponents;
  return published.find((widget) => elementName(widget) === name);
}
