export * from '../lib/tags/hex';
export * from '../lib/forms/mark-all-as-dirty-and-touched';
export * from './operators/to-keyed-object';
