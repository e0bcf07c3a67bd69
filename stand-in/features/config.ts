import { type Feature, envelope } from '../feature.ts';
import { perWorld } from '../world.ts';

/** The fields on the contract page of the site that embeds the widgets. */
const CONTRACT_PAGE = JSON.stringify({
  detailConfig: {
    fields: ['statoriga', 'prodotto', 'datainiziovalidita', 'indirizzo'].map((fieldRef) => ({ fieldRef })),
  },
});

/** The retailer's settings for the app. */
export const config = perWorld('config', (): Record<string, unknown> => ({
  zelOAuthLoginOnly: false,
  zelLoginRedirectUrl: 'pagina',
  zelOtpLogInMessage: 'Il tuo codice Zanfor è {otp}',
  zelkDeleteProfileMessage:
    'Per eliminare il tuo profilo scrivi a privacy@example.it: lo chiudiamo entro 30 giorni.',
  zelDefaultStatoDatoCatastale: 0,
  zelOtpDatiCatastaliMessage: 'Il tuo codice Zanfor è {otp}',
  zelNotificationPageSize: 10,
  zelTicketUrl: 'zel-singolo-reclamo',
  zelContractUrl: `zel-dettaglio-contratto?inputs=${encodeURIComponent(CONTRACT_PAGE)}`,
  zelDocumentsMultipleDownload: true,
  zelInvoicesMultipleDownload: true,
  zelDownloadZipFattureMaxLimit: 50,
  zelkVolturaMaxGiorniAntecedenti: 90,
  idTipoPrevisioneConsumo: 1,
  idTipoPrevisioneProduzione: 2,
}));

/** The optional features that the retailer has switched on. */
export const moduli = perWorld('moduli', (): Record<string, boolean> => ({
  'fen-hva-x-003': true,
  'fen-hva-x-004': true,
  'fen-hva-x-012': true,
  'fen-hvc-x-002': true,
  'fen-hvx-x-023': true,
  'fen-hvx-x-030': true,
  'fen-hvx-x-047': true,
  'fen-hvx-x-049': true,
  'fen-hvx-x-053': true,
  'fen-hvx-x-054': true,
  'fen-hvx-x-081': true,
  'fen-hvx-x-063': false,
  'fen-x-06': true,
}));

export const feature: Feature = {
  routes: {
    'GET api/config': ({ world }) => envelope(config(world)),
    'GET api/config/moduli': ({ world }) => envelope(moduli(world)),
  },
};
