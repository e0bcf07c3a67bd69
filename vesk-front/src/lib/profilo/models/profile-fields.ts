import { PrivacyConfig, PrivacyLinks } from './privacy-config';

/** Fields that the profile always shows, before the configured contacts. */
export const STATIC_FIELDS = ['nome', 'cognome', 'codicefiscale'];

export const PRIVACY_FIELDS = [
  'privacycontrattuale',
  'privacycommerciale',
  'preferenzecanalicontatto',
  'privacycommercialeterzi',
  'privacyprofilazioneconsumo',
];

/** For each optional consent, the key of its document. */
export const PRIVACY_FIELD_REF_TO_LINK: Partial<Record<string, keyof PrivacyLinks>> = {
  privacycommerciale: 'linkPrivacyCommerciale',
  privacycommercialeterzi: 'linkPrivacyCommercialeTerzi',
  privacyprofilazioneconsumo: 'linkInfoProfilazioneConsumo',
};

/** For each consent, the key of the retailer's own text. */
export const CUSTOM_PRIVACY_FIELD_REF: Partial<
  Record<string, Exclude<keyof PrivacyConfig, keyof PrivacyLinks>>
> = {
  privacycontrattuale: 'informativa',
  privacycommerciale: 'privacyCommerciale',
  privacycommercialeterzi: 'privacyCommercialeTerzi',
  privacyprofilazioneconsumo: 'profilazioneConsumo',
};
