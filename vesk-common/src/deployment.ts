import { SERVER_BASE } from './server-base';

/** Settings of the build; `angular.json` holds these values under `define`. */
declare const VESK_APP_ID: string;
declare const VESK_PRIVACY_PAGE: string;
declare const VESK_AVATAR_SITE: string;
declare const VESK_PUBLIC_PATH: string;
declare const VESK_TRUSTED_ORIGINS: readonly string[];

export const deployment = {
  /** Base address of the retailer's server; empty where the hosting page names it. */
  serverBase: SERVER_BASE,
  /** The app's store identifier, which is also the URL scheme of its deep links. */
  appId: VESK_APP_ID,
  /** The retailer's privacy notice. */
  privacyPage: VESK_PRIVACY_PAGE,
  /** Where people keep a picture of themselves, found by a hash of their e-mail address. */
  avatarSite: VESK_AVATAR_SITE,
  /** Where the files of widgets are that a web page embeds without keeping them itself; ends in "/". */
  publicPath: VESK_PUBLIC_PATH,
  /** Other front ends of the retailer: they and this one may embed each other, and hand their sessions over. */
  trustedOrigins: VESK_TRUSTED_ORIGINS,
};
