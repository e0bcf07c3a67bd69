/*
 * Defines the actions of one load of the modules: a request, then either its keys or its errors.
 * Instances repeat the static `type`, because NgRx tells actions apart by that property.
 */
import { LoadErrors } from '@vesk-common/config/store/config.models';
import { ModuliKeys } from './moduli.models';

export class LoadModuli {
  static readonly type = '[Moduli] Load Moduli';
  readonly type = LoadModuli.type;
}

export class LoadModuliSuccess {
  static readonly type = '[Moduli] Load Moduli Success';
  readonly type = LoadModuliSuccess.type;

  constructor(readonly moduliKeys: ModuliKeys) {}
}

export class LoadModuliFail {
  static readonly type = '[Moduli] Load Moduli Fail';
  readonly type = LoadModuliFail.type;

  constructor(readonly payload: LoadErrors) {}
}
