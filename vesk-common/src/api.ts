import { apiTemplateStringFactory } from '@qor/http/api-template';
import { deployment } from './deployment';

declare global {
  interface Window {
    __vesk_api_url__?: string;
    __tavrel_url__?: string;
  }
}

const withSlash = (base: string) => (base.endsWith('/') ? base : `${base}/`);

/** Base address of the main server. A base fixed by the build wins over what the hosting page says. */
export const ROOT_API_URL = withSlash(
  deployment.serverBase || window.__vesk_api_url__ || 'http://localhost:4096',
);

const ROOT_TAVREL_URL = withSlash(window.__tavrel_url__ || 'http://localhost:9999');

/** Addresses on the main server, beside its web interface. */
export const $rootApi = apiTemplateStringFactory(ROOT_API_URL);
/** Addresses of the main server's web interface. */
export const $api = apiTemplateStringFactory(`${ROOT_API_URL}api/`);
/** Addresses on the enrollment server, beside its web interface. */
export const $rootTavrel = apiTemplateStringFactory(ROOT_TAVREL_URL);
/** Addresses of the enrollment server's web interface. */
export const $tavrel = apiTemplateStringFactory(`${ROOT_TAVREL_URL}api/`);
