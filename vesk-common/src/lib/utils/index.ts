/** Other programs import these names from here. The files beside this one serve the same purpose. */
export { Assigner } from '../for-other-programs/assigner';
export { AuthHttpService } from '../http/auth-http.service';
export { CookieService } from '../storage/cookie.service';
export * from '../store/data-store';
export { moveItemInFormArray } from '../for-other-programs/dnd-utils';
export { EnvironmentService } from '../http/environment.service';
export { HttpEnvironmentHandler } from '../http/http-environment.handler';
export { HttpService } from '../http/http.service';
export { JwtInterceptorService } from '../http/jwt-interceptor.service';
export {
  _ensureLoaded,
  distinctArrayUntilChanged,
  ensureLoaded,
  handleEffect,
  handleVeskResponseEffect,
} from '../store/operators';
export { Serializr } from '../page/serializr';
export * from '../auth/session-selectors';
export { veskResponseData } from '../http/vesk-response';
export type { VisibilitySpec } from '../tags/visibility-spec';
