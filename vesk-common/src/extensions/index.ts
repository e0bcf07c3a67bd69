export * from '../lib/tags/hex';
export { markAllAsDirtyAndTouched } from '../lib/for-other-programs/mark-all-as-dirty-and-touched';
export * from './operators/to-keyed-object';
