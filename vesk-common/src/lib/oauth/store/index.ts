export * from './oauth.actions';
export * from '../../auth/oauth.models';
export * from './oauth.store';
