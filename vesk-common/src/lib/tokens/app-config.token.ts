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
   * Whose pages the app may embed and sign in, and may embed the app and sign it in: "https://example.com", with the
   * port where it is a special one.
   */
  trustedOrigins?: readonly string[];
}

export const APP_CONFIG = new InjectionToken<AppConfig>('app.config');
