/*
 * Names the feature slices of the store and builds the selectors that read them. A feature
 * selector takes a slice by its key, and smaller selectors pick one field, so whoever follows that
 * field isn't told when another one changes. The keys must match those under which the slices are
 * registered: for a missing slice the feature selector gives undefined, and picking a field from
 * it throws.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import { SliceSyncOptions } from '@vesk-common/auth/session-selectors';
import { BancheState } from './banche/store/banche.models';
import { ContattiState } from './contatto/store/contatti.models';
import { CreditcardState } from './creditcard/store/creditcard.models';
import { FattureState } from './fatturazione/store/fatture.models';
import { PaymentState } from './fatturazione/store/payment/payment.models';
import { FornituraState } from './fornitura/store/fornitura.models';

/** Slices with selections that several features use. */
export const FK_FornituraFeature = 'fornitura';
export const FK_BancheFeature = 'banche';
export const FK_CreditcardFeature = 'creditcard';
export const FK_PaymentFeature = 'payment';
export const FK_FattureFeature = 'fatture';
export const FK_ContattiFeature = 'contatti';
export const FK_TicketingFeature = 'ticketing';

export const getFornitura = createFeatureSelector<FornituraState>(FK_FornituraFeature);
/**
 * Emits when the `local` object is replaced, even by an equal one, so reducers should keep the
 * object of a scope they don't change.
 */
export const getLocalFornitura = createSelector(getFornitura, ({ local }) => local);
export const getGlobalFornitura = createSelector(getFornitura, ({ global }) => global);

export const getBanche = createFeatureSelector<BancheState>(FK_BancheFeature);
export const getSelectedBanca = createSelector(getBanche, ({ selectedIdBanca }) => selectedIdBanca);

export const getCreditcard = createFeatureSelector<CreditcardState>(FK_CreditcardFeature);
export const getSelectedCreditcard = createSelector(
  getCreditcard,
  ({ selectedIdCreditcard }) => selectedIdCreditcard,
);

export const getPayment = createFeatureSelector<PaymentState>(FK_PaymentFeature);
/**
 * True after a success, false after a failure and null without an outcome. A check for falsy
 * values would mix up the last two.
 */
export const getSelectedPayment = createSelector(getPayment, ({ paymentSuccess }) => paymentSuccess);

export const getFatture = createFeatureSelector<FattureState>(FK_FattureFeature);
export const getSelectedFattura = createSelector(getFatture, ({ selectedIdFattura }) => selectedIdFattura);

export const getContatti = createFeatureSelector<ContattiState>(FK_ContattiFeature);
export const getCurrentContatto = getContatti;

/** For embedding pages that store the current supply, but not the selection for a detail. */
export const FornituraStateSyncOptions: SliceSyncOptions<FornituraState> = {
  // A state of `{ local: { idSede: 3 }, global: { idSede: 9 } }` is written as `{ local: {},
  // global: { idSede: 9 } }`. The copy leaves the state in memory as it is.
  serialize: (state) => ({ ...state, local: {} }),
};
