export * from './store/auth.actions';
export { AuthEffects } from './store/auth.effects';
export { AuthStore } from './store/auth.store';
export { SessionChangeEffects } from './session-change.effects';
