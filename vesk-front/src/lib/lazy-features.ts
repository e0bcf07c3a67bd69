/*
 * Finds widgets by the name of their HTML element, loads the code that holds them and pairs them
 * with their guards. A table holds, per feature, a loader and the element names with their guards,
 * so a name leads to its feature before any code of that feature is fetched. loadWidget goes from
 * a name to a component: it finds the feature, runs its loader and picks the component whose
 * selector begins with the name. guardsOf goes from a component class back to its row. Both work
 * only if the names in the table equal the start of the selectors letter for letter.
 */
import { Type, reflectComponentType } from '@angular/core';
import { ConfigGuard } from '@vesk-common/config/guards/config.guard';
import { widgetModule as adesione } from './adesione/ng';
import { AuthorizeWidgetGuard } from './auth/guards/authorize-widget.guard';
import { widgetModule as banche } from './banche/ng';
import { ModuliGuard } from './moduli/guards/moduli.guard';
import { widgetModule as ticketingV2 } from './ticketing-v2/ng';
import { widgetModule as tolvamo } from './tolvamo/ng';
import type { LazyWidgetDeclaration, WidgetFeature } from './widget-feature';
import type { GuardedWidget } from './widget-router.module';

/**
 * One row of the table. The names stand beside the loader and not inside the loaded code, because
 * they must be known before the load: they decide which loader to run.
 */
interface LazyFeature {
  /**
   * Calling this starts the load, so it must stay a function. A promise stored here would fetch
   * the feature as soon as the table is built.
   */
  load: () => Promise<readonly Type<unknown>[]>;
  /** For each element name, the guards that must allow the widget. */
  widgets: Readonly<Record<string, GuardedWidget['canActivate']>>;
}

/**
 * Joins the two lists in which a feature may publish its components. Either list may be absent and
 * then counts as empty, so a feature with two widgets and no entryComponents gives an array of
 * two.
 */
const published = ({ widgets = [], entryComponents = [] }: WidgetFeature) => [...widgets, ...entryComponents];
/**
 * Takes two steps on purpose. The outer call runs while the table is built and only keeps the
 * declaration; the inner function runs its loader when a widget is asked for. Its components are
 * used as they come, without the merge that published does.
 */
const ofModule =
  ({ loader }: LazyWidgetDeclaration) =>
  async () =>
    (await loader()).components;

/** All widgets that pages can draw by name. A feature loads with its first widget. */
export const LAZY_FEATURES: Readonly<Record<string, LazyFeature>> = {
  adesione: {
    load: ofModule(adesione),
    widgets: {
      'zelk-adesione': [],
    },
  },
  anagrafica: {
    // The path is written out in full in each import(), because a bundler can split off a chunk
    // only for a path it can read at build time. A path put together from the feature key would
    // defeat that. Repeated calls get the same module, since import() keeps what it has loaded.
    load: () => import('./anagrafica/ng').then(published),
    widgets: {
      'zel-dettaglio-anagrafica': [AuthorizeWidgetGuard],
    },
  },
  auth: {
    load: () => import('./auth/ng').then(published),
    widgets: {
      'zel-login': [],
      'zel-login-modal': [],
      'zel-form-password-dimenticata': [],
      'zel-form-username-dimenticato': [],
      'zel-invalid-credentials-modal': [],
    },
  },
  banche: {
    load: ofModule(banche),
    widgets: {
      'zel-banca-appoggio': [],
      'zel-dettaglio-banca': [ModuliGuard, ConfigGuard],
      'zel-table-banche': [ModuliGuard, ConfigGuard],
    },
  },
  carica: {
    load: () => import('./carica/ng').then(published),
    widgets: {
      'zel-single-month-chart': [],
      'zel-multiple-months-chart': [],
      'zel-consumo-carica': [],
    },
  },
  common: {
    load: () => import('./common/ng').then(published),
    widgets: {
      'zel-content': [],
      'zel-utility-icon': [],
      'zel-excel-dialog': [],
    },
  },
  'consumi-fatturati': {
    load: () => import('./consumi-fatturati/ng').then(published),
    widgets: {
      'zel-consumi-fatturati-container': [AuthorizeWidgetGuard],
      'zel-consumi-filters': [],
      'zel-consumi-gas': [],
      'zel-consumi-energia': [],
      'zel-table-consumi-energia': [],
      'zel-table-consumi-gas': [],
      'zel-month-year-picker': [],
      'zel-sedi-picker': [],
    },
  },
  contatto: {
    load: () => import('./contatto/ng').then(published),
    widgets: {
      'zel-contatti-table': [],
      'zel-contatto-detail': [],
    },
  },
  contratto: {
    load: () => import('./contratto/ng').then(published),
    widgets: {
      'zel-lista-contratti': [AuthorizeWidgetGuard],
      'zel-dettaglio-contratto': [AuthorizeWidgetGuard],
    },
  },
  creditcard: {
    load: () => import('./creditcard/ng').then(published),
    widgets: {
      'zel-creditcard-list': [],
      'zel-creditcard-detail': [],
    },
  },
  'dati-catastali': {
    // Guards belong to a widget, not to its feature. A new widget here gets none of these three
    // unless its own row lists them.
    load: () => import('./dati-catastali/ng').then(published),
    widgets: {
      'zel-lista-dati-catastali': [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
      'zel-dettaglio-dati-catastali': [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
      'zel-inserimento-dati-catastali': [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
    },
  },
  demo: {
    load: () => import('./demo/ng').then(published),
    widgets: {
      'zel-demo-consumption-graphs': [],
      'zel-demo-ticket-bs': [],
      'zel-demo-ticket-bs-dialog': [],
    },
  },
  'dichiarazione-iva': {
    load: () => import('./dichiarazione-iva/ng').then(published),
    widgets: {
      'zel-lista-dichiarazione-iva': [AuthorizeWidgetGuard],
      'zel-dettaglio-dichiarazione-iva': [AuthorizeWidgetGuard],
    },
  },
  'download-center': {
    load: () => import('./download-center/ng').then(published),
    widgets: {
      'zel-elenco-downloads': [ConfigGuard],
    },
  },
  fatturazione: {
    // The rows differ within one feature: 'zel-elenco-fatture' needs three guards,
    // 'zel-fattura-detail' none. The keys are compared as whole strings, so names without the
    // usual "zel-" prefix, such as 'oneclick-firstpayment-modal', work in the same way.
    load: () => import('./fatturazione/ng').then(published),
    widgets: {
      'zel-elenco-fatture': [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
      'zel-elenco-fatture-filters': [],
      'zel-elenco-movimenti': [],
      'zel-fattura-detail': [],
      'zel-payment-button': [],
      'zel-download-button': [],
      'zel-invoices-bulk-download-async-modal': [],
      'zel-invoices-bulk-download-zip-async-expired-modal': [],
      'zel-invoices-bulk-download-zip-async-fail-modal': [],
      'zel-invoices-bulk-download-zip-async-success-modal': [],
      'zel-invoice-download-error-modal': [],
      'zel-payment-modal': [],
      'zel-payment-result-modal': [],
      'zel-payment-paid-modal': [],
      'zel-register-credit-card-modal': [],
      'zel-register-credit-card-result-modal': [],
      'oneclick-firstpayment-modal': [],
      'oneclick-paymentoptions-modal': [],
      'zel-totali-fatture': [AuthorizeWidgetGuard, ModuliGuard],
    },
  },
  'grafici-indici': {
    load: () => import('./grafici-indici/ng').then(published),
    widgets: {
      'zel-grafici-indici-container': [AuthorizeWidgetGuard],
    },
  },
  lettura: {
    // For example, the selector "zel-inserimento-lettura-gas-form,
    // [zel-inserimento-lettura-gas-form]" is cut at the comma to
    // "zel-inserimento-lettura-gas-form", which is a key here and gives [AuthorizeWidgetGuard]. If
    // a selector of these components is renamed, its key has to change with it, or loadWidget
    // finds no component for the old name.
    load: () => import('./lettura/ng').then(published),
    widgets: {
      'zel-inserimento-lettura-energia-form': [AuthorizeWidgetGuard],
      'zel-inserimento-lettura-gas-form': [AuthorizeWidgetGuard],
      'zel-inserimento-lettura-modal': [],
      'zel-inserimento-lettura': [AuthorizeWidgetGuard, ConfigGuard],
      'zel-inserimento-lettura-button': [],
      'zel-storico-letture': [AuthorizeWidgetGuard],
    },
  },
  'misure-elettriche': {
    load: () => import('./misure-elettriche/ng').then(published),
    widgets: {
      'zel-dati-cosphi-chart': [],
      'zel-dati-cosphi': [],
      'zel-dati-cosphi-table': [],
      'zel-dati-curve-chart': [],
      'zel-dati-curve': [],
      'zel-dati-curve-table': [],
      'zel-dati-fasce-chart': [],
      'zel-dati-fasce': [],
      'zel-dati-fasce-table': [],
      'zel-dati-sbilancio-chart': [],
      'zel-dati-sbilancio': [],
      'zel-dati-sbilancio-table': [],
      'zel-misure-elettriche-container': [AuthorizeWidgetGuard],
      'zel-misure-elettriche-filters': [],
    },
  },
  moduli: {
    load: () => import('./moduli/ng').then(published),
    widgets: {
      'zel-mobile-friendly': [],
    },
  },
  notifiche: {
    load: () => import('./notifiche/ng').then(published),
    widgets: {
      'zel-notifiche': [ModuliGuard, ConfigGuard],
    },
  },
  previsioni: {
    load: () => import('./previsioni/ng').then(published),
    widgets: {
      'zel-invio-previsioni-consumo': [],
      'zel-invio-previsioni-produzione': [],
      'zel-previsioni-curve-filters': [],
      'zel-previsioni-curve-table': [],
      'zel-show-previsioni': [],
      'zel-show-previsioni-consumo': [],
      'zel-show-previsioni-produzione': [],
      'zel-storico-previsioni-consumo': [ConfigGuard],
      'zel-storico-previsioni-produzione': [ConfigGuard],
    },
  },
  profilo: {
    load: () => import('./profilo/ng').then(published),
    widgets: {
      'zel-edit-canali-contatto-profilo': [],
      'zel-edit-info-profilo': [],
      'zel-edit-password-profilo': [],
      'zel-edit-privacy-profilo': [],
      'zel-info-profilo': [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
      'zel-inserimento-nuova-password-modal': [],
      'zel-link-non-valido-modal': [],
      'zel-mail-confermata-modal': [],
      'zel-registrazione': [ModuliGuard, ConfigGuard],
      'zel-validazione-otp': [],
    },
  },
  sede: {
    load: () => import('./sede/ng').then(published),
    widgets: {
      'zel-lista-sedi': [AuthorizeWidgetGuard],
      'zel-dettaglio-sede': [AuthorizeWidgetGuard],
    },
  },
  ticketing: {
    // Shares no element name with 'ticketing-v2', so 'zel-ticket-button' does not load this
    // feature.
    load: () => import('./ticketing/ng').then(published),
    widgets: {
      'zel-nuovo-reclamo': [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
      'zel-storico-reclami': [AuthorizeWidgetGuard, ModuliGuard],
      'zel-singolo-reclamo': [],
      'zel-reclamo-dialog': [],
    },
  },
  'ticketing-v2': {
    load: ofModule(ticketingV2),
    widgets: {
      'zel-ticket-button': [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
      'zel-ticket-viewer': [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
    },
  },
  tolvamo: {
    load: ofModule(tolvamo),
    widgets: {
      'zel-tolvamo': [],
    },
  },
  'user-info': {
    load: () => import('./user-info/ng').then(published),
    widgets: {
      'zel-user-status-bar': [ModuliGuard],
      'zel-cambio-anagrafica-modal': [],
      'zel-anagrafica-corrente': [AuthorizeWidgetGuard, ModuliGuard],
    },
  },
};

/** Selectors such as "zel-login, [zel-login]" begin with the name of the element. */
const elementName = (widget: Type<unknown>) => reflectComponentType(widget)?.selector.split(',')[0] ?? '';

/**
 * Takes the first feature that lists the name, in the order of the table, so a name listed twice
 * would lead to the earlier one. Object.hasOwn keeps inherited properties out: a name such as
 * "constructor" matches no feature, while the "in" operator would find it in the first one.
 */
const featureOf = (name: string) =>
  Object.values(LAZY_FEATURES).find(({ widgets }) => Object.hasOwn(widgets, name));

/**
 * Returns the guards listed for a component class. A class that is no component has the empty
 * element name, and a component may be missing from the table; both get an empty list and no
 * error. A guard therefore takes effect here only once it is written in the table.
 */
export function guardsOf(widget: Type<unknown>): GuardedWidget['canActivate'] {
  const name = elementName(widget);
  return featureOf(name)?.widgets[name] ?? [];
}

/**
 * Gives undefined in two cases: the name is in no feature, and then nothing is loaded, or the
 * loaded feature holds no component whose selector begins with it. A failed load is not caught, so
 * the promise rejects and the caller has to deal with it.
 */
export async function loadWidget(name: string): Promise<GuardedWidget | undefined> {
  // The parentheses matter: the load must be awaited before find can run on its array. For an
  // unknown name the awaited value is undefined and the second "?." ends the chain.
  const component = (await featureOf(name)?.load())?.find((widget) => elementName(widget) === name);
  return component && { component, canActivate: guardsOf(component) };
}
