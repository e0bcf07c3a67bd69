export { fromEntries, toKeyedObject } from '../../lib/for-other-programs/to-keyed-object';
