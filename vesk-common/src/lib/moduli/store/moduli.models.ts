import { LoadErrors } from '@vesk-common/config/store/config.models';

/** Feature-module codes in lower case, such as "fen-hvx-x-014"; true means that the module is on. */
export type ModuliKeys = Record<string, boolean>;

export interface ModuliState {
  loading: boolean;
  loaded: boolean;
  /** Present whenever `loaded` is true. */
  moduli?: ModuliKeys;
  errors?: LoadErrors;
}
