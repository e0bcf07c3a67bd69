export * from './oauth.actions';
export * from '../../session/oauth.models';
export * from './oauth.store';
