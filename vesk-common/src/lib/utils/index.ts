export { Assigner } from '../for-other-programs/assigner';
export { AuthHttpService } from './auth-http.service';
export { CookieService } from './cookie.service';
export * from './data-store';
export { moveItemInFormArray } from '../for-other-programs/dnd-utils';
export { EnvironmentService } from './environment.service';
export { HttpEnvironmentHandler } from './http-environment.handler';
export { HttpService } from './http.service';
export { JwtInterceptorService } from './jwt-interceptor.service';
export {
  _ensureLoaded,
  distinctArrayUntilChanged,
  ensureLoaded,
  handleEffect,
  handleVeskResponseEffect,
} from './operators';
export { Serializr } from './serializr';
export * from './store-keys';
export { veskResponseData } from './vesk-response';
export type { VisibilitySpec } from './visibility-spec';
