import { PrivacyConfig, PrivacyLinks } from './privacy-config';

/** Always there, before the contacts that the page shows. */
export const STATIC_FIELDS = ['nome', 'cognome', 'codicefiscale'];

export const PRIVACY_FIELDS = [
  'privacycontrattuale',
  'privacycommerciale',
  'preferenzecanalicontatto',
  'privacycommercialeterzi',
  'privacyprofilazioneconsumo',
];

/** The document behind an optional consent. */
export const PRIVACY_FIELD_REF_TO_LINK: Partial<Record<string, keyof PrivacyLinks>> = {
  privacycommerciale: 'linkPrivacyCommerciale',
  privacycommercialeterzi: 'linkPrivacyCommercialeTerzi',
  privacyprofilazioneconsumo: 'linkInfoProfilazioneConsumo',
};

/** Where a page keeps the retailer's own words for a consent. */
export const CUSTOM_PRIVACY_FIELD_REF: Partial<
  Record<string, Exclude<keyof PrivacyConfig, keyof PrivacyLinks>>
> = {
  privacycontrattuale: 'informativa',
  privacycommerciale: 'privacyCommerciale',
  privacycommercialeterzi: 'privacyCommercialeTerzi',
  privacyprofilazioneconsumo: 'profilazioneConsumo',
};
