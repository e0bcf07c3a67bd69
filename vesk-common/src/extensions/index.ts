export * from './operators/hex';
export * from './operators/mark-all-as-dirty-and-touched';
export * from './operators/to-keyed-object';
