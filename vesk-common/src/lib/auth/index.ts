export * from './store/auth.actions';
export { AuthEffects } from './store/auth.effects';
export { AuthStore } from './store/auth.store';
export { LinkSignInEffects } from './store/link-sign-in.effects';
export { SessionChangeEffects } from './store/session-change.effects';
