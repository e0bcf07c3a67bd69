import { CustomConsent, PrivacyConfig } from '../../models/privacy-config';

/** One question about the customer's data. */
export interface Consenso {
  /** Sanitised when it is drawn. */
  html: string;
  visible: boolean;
  required: boolean;
}

export interface Consensi {
  user_privacy: Consenso;
  user_privacycommerciale: Consenso;
  user_privacycommercialeterzi: Consenso;
  user_privacyprofilazioneconsumo: Consenso;
}

const documentLink = (text: string, address?: string) =>
  address ? `<a href="${address}">${text}</a>` : text;

/** The usual questions. An optional one is asked only when there is a document that explains it. */
export function standardConsensi(links: PrivacyConfig): Consensi {
  const optional = (html: string, address?: string) => ({ html, visible: Boolean(address), required: false });
  const {
    linkInformativa,
    linkPrivacyCommerciale,
    linkPrivacyCommercialeTerzi,
    linkInfoProfilazioneConsumo,
  } = links;
  return {
    user_privacy: {
      html: `Autorizzo al ${documentLink('trattamento dei miei dati', linkInformativa)} ai sensi del Regolamento (UE) 2016/679`,
      visible: true,
      required: true,
    },
    user_privacycommerciale: optional(
      `Autorizzo al trattamento dei miei dati con ${documentLink('finalità di marketing', linkPrivacyCommerciale)}. (opzionale)`,
      linkPrivacyCommerciale,
    ),
    user_privacycommercialeterzi: optional(
      `Autorizzo alla ${documentLink('comunicazione dei miei dati a terzi', linkPrivacyCommercialeTerzi)} (opzionale)`,
      linkPrivacyCommercialeTerzi,
    ),
    user_privacyprofilazioneconsumo: optional(
      `Autorizzo al trattamento dei miei dati con ${documentLink('finalità di profilazione', linkInfoProfilazioneConsumo)} (opzionale)`,
      linkInfoProfilazioneConsumo,
    ),
  };
}

/** The questions in the retailer's own words. */
export function customConsensi(config: PrivacyConfig): Consensi {
  const own = ({ label = '', visible = false, required = false }: CustomConsent = {}) => ({
    html: label,
    visible,
    required: visible && required,
  });
  return {
    user_privacy: { html: config.informativa?.label ?? '', visible: true, required: true },
    user_privacycommerciale: own(config.privacyCommerciale),
    user_privacycommercialeterzi: own(config.privacyCommercialeTerzi),
    user_privacyprofilazioneconsumo: own(config.profilazioneConsumo),
  };
}
