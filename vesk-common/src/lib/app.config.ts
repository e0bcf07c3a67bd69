import { ROOT_API_URL } from '../api';
import { deployment } from '../deployment';
import { AppConfig } from './tokens/app-config.token';

/** For hosts other than the phone app, which brings a record of its own. */
export function appConfigFactory(): AppConfig {
  return { apiEndpoint: ROOT_API_URL, isMobileApp: false, trustedOrigins: deployment.trustedOrigins };
}
