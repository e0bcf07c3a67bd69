export { ConfigGuard } from './guards/config.guard';
export { ConfigStore, STORE_CONFIG } from './store';
