import { Samples } from './sample';

export const adesione: Samples = {
  'zelk-adesione': {
    address: { token: 'casa-prezzo-fisso', taglia: '50', frequenza: '2' },
    inputs: {
      tokenAcceptanceMode: 'ALL',
      showValidationBanner: true,
      // Whole addresses, because the server writes them into e-mails.
      emailValidationLandingUrl: document.baseURI,
      confirmViaEmailLandingUrl: document.baseURI,
      redirectAfterComplete: 'contratto',
      redirectAfterCompleteWithConfirmationViaEmail: 'contratto?manca=email',
      redirectAfterCompleteWithConfirmationViaESignature: 'contratto?manca=firma',
    },
  },
};
