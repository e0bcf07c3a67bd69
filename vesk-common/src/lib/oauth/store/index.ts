export * from './oauth.actions';
export * from './oauth.models';
export * from './oauth.store';
