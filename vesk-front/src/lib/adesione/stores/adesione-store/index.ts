export * as AdesioneActions from './adesione.actions';
export * as AdesioneSelectors from './adesione.selectors';
export { AdesioneStore, adesioneInitialState } from './adesione.store';
