import { CustomConsent, PrivacyConfig } from '../../models/privacy-config';

/** A question that asks for a consent. */
export interface Consenso {
  /** The template sanitises it. */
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

/** The standard questions. An optional question is visible only if it has a document. */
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
  const custom = ({ label = '', visible = false, required = false }: CustomConsent = {}) => ({
    html: label,
    visible,
    required: visible && required,
  });
  return {
    user_privacy: { html: config.informativa?.label ?? '', visible: true, required: true },
    user_privacycommerciale: custom(config.privacyCommerciale),
    user_privacycommercialeterzi: custom(config.privacyCommercialeTerzi),
    user_privacyprofilazioneconsumo: custom(config.profilazioneConsumo),
  };
}
