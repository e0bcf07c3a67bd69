/*
 * Builds the settings that AppModule provides as APP_CONFIG, from which AppComponent and the list
 * rows read the layout type.
 */
import { AppConfig, LayoutType } from '@vesk-common/tokens/app-config.token';
import { ROOT_API_URL } from '@vesk-common-root/api';
import { deployment } from '@vesk-common-root/deployment';

/** Settings of the phone app for the shared libraries. */
export function mobileAppConfigFactory(): AppConfig {
  // The four link settings share one value, so a change of deployment.privacyPage moves them all.
  return {
    apiEndpoint: ROOT_API_URL,
    layoutType: LayoutType.Android,
    isMobileApp: true,
    appTitle: 'Zanfor',
    showIdSede: false,
    appId: deployment.appId,
    linkInformativa: deployment.privacyPage,
    linkPrivacyCommerciale: deployment.privacyPage,
    linkPrivacyCommercialeTerzi: deployment.privacyPage,
    linkInfoProfilazioneConsumo: deployment.privacyPage,
    iconType: 'svg',
    trustedOrigins: deployment.trustedOrigins,
  };
}
