export { LoadConfig, LoadConfigFail, LoadConfigSuccess } from './config.actions';
export { ConfigStore, STORE_CONFIG } from './config.store';
