import { ConfigKeys, LoadErrors } from './config.models';

export class LoadConfig {
  static readonly type = '[Config] Load Config';
  readonly type = LoadConfig.type;
}

export class LoadConfigSuccess {
  static readonly type = '[Config] Load Config Success';
  readonly type = LoadConfigSuccess.type;

  constructor(readonly configKeys: ConfigKeys) {}
}

export class LoadConfigFail {
  static readonly type = '[Config] Load Config Fail';
  readonly type = LoadConfigFail.type;

  constructor(readonly payload: LoadErrors) {}
}
