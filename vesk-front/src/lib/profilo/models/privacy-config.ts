import { AppConfig } from '@vesk-common/tokens/app-config.token';

/** Addresses of the documents that explain the consents. An optional consent without a document is hidden. */
export interface PrivacyLinks {
  linkInformativa?: string;
  linkPrivacyCommerciale?: string;
  linkPrivacyCommercialeTerzi?: string;
  linkInfoProfilazioneConsumo?: string;
}

/** Reads the addresses from the app's configuration. */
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

/** A consent with the retailer's own text. */
export interface CustomConsent {
  /** Contains HTML. */
  label?: string;
  visible?: boolean;
  required?: boolean;
}

/** How a page configures the consents of a sign-up or a profile. */
export interface PrivacyConfig extends PrivacyLinks {
  informativa?: CustomConsent;
  privacyCommerciale?: CustomConsent;
  privacyCommercialeTerzi?: CustomConsent;
  profilazioneConsumo?: CustomConsent;
}
