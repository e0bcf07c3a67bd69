import { InjectionToken } from '@angular/core';

/** The layout shell that frames every page. */
export enum LayoutType {
  Android = 'android',
  IOS = 'ios',
}

/** What the app that hosts the libraries tells them about itself. */
export interface AppConfig {
  /** Base address of the main server. */
  apiEndpoint: string;
  /** The host is the phone app. */
  isMobileApp: boolean;
  /** The app's store identifier, also the URL scheme of its deep links. */
  appId?: string;
  appTitle?: string;
  layoutType?: LayoutType;
  /** Supplies show the site id in place of the supply point code. */
  showIdSede?: boolean;
  iconType?: 'svg' | 'iconFont';
  linkInformativa?: string;
  linkPrivacyCommerciale?: string;
  linkPrivacyCommercialeTerzi?: string;
  linkInfoProfilazioneConsumo?: string;
  /**
   * Sites that may embed the app and sign the customer in, and to which the app passes the sign-in when it embeds them:
   * "https://example.com", with the port if it is not the usual one.
   */
  trustedOrigins?: readonly string[];
}

export const APP_CONFIG = new InjectionToken<AppConfig>('app.config');
