export * from './data-store';
export * from './data-store.actions';
export * from './data-store.effects';
export * from './data-store.models';
export * from './ensure-entity-loaded';
export * from './entity-effects';
