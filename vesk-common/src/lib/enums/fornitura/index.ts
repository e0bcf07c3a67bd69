export { Utility } from './utility';
