import { ROOT_API_URL } from '../api';
import { deployment } from '../deployment';
import { AppConfig } from './tokens/app-config.token';

/** The configuration for web pages. The phone app has its own. */
export function appConfigFactory(): AppConfig {
  return { apiEndpoint: ROOT_API_URL, isMobileApp: false, trustedOrigins: deployment.trustedOrigins };
}
