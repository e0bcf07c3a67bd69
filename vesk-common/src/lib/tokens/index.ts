export { APP_CONFIG } from './app-config.token';
