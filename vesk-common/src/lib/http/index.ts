export { isReachable } from './http-utils';
