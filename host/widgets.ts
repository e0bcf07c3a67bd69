import { LAZY_FEATURES } from '@vesk-front-root/start/public-api';

/** Widgets that also work without a session. */
const OPEN_FEATURES = ['adesione', 'auth', 'common', 'demo', 'moduli', 'profilo', 'tolvamo', 'user-info'];

/** The element names of each feature's widgets. */
export const WIDGETS = Object.entries(LAZY_FEATURES).map(([feature, { widgets }]) => ({
  feature,
  names: Object.keys(widgets),
}));

/** True for names of widgets. The page shows no other text of its address, because anybody can write a link. */
export const isWidget = (name: string) => WIDGETS.some(({ names }) => names.includes(name));

export const needsSession = (name: string) =>
  WIDGETS.some(({ feature, names }) => names.includes(name) && !OPEN_FEATURES.includes(feature));
