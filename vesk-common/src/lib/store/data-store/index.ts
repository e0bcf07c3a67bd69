export * from './data-store';
export * from './data-store.actions';
export * from './data-store.effects';
export * from './data-store.models';
export * from '../../for-other-programs/ensure-entity-loaded';
export * from '../../for-other-programs/entity-effects';
