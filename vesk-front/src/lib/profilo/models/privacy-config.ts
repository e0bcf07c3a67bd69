import { AppConfig } from '@vesk-common/tokens/app-config.token';

/** Addresses of the documents behind the consents; an optional consent without one is not asked for. */
export interface PrivacyLinks {
  linkInformativa?: string;
  linkPrivacyCommerciale?: string;
  linkPrivacyCommercialeTerzi?: string;
  linkInfoProfilazioneConsumo?: string;
}

/** Those of the app, for its pages. */
export function privacyLinks({
  linkInformativa,
  linkPrivacyCommerciale,
  linkPrivacyCommercialeTerzi,
  linkInfoProfilazioneConsumo,
}: AppConfig): PrivacyLinks {
  return {
    linkInformativa,
    linkPrivacyCommerciale,
    linkPrivacyCommercialeTerzi,
    linkInfoProfilazioneConsumo,
  };
}

/** A consent in the retailer's own words; the label is HTML. */
export interface CustomConsent {
  label?: string;
  visible?: boolean;
  required?: boolean;
}

/** What the page that shows a sign-up or a profile says of the consents. */
export interface PrivacyConfig extends PrivacyLinks {
  informativa?: CustomConsent;
  privacyCommerciale?: CustomConsent;
  privacyCommercialeTerzi?: CustomConsent;
  profilazioneConsumo?: CustomConsent;
}
