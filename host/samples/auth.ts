import { Samples } from './sample';

const CANCEL = '"Annulla" avvisa solo la pagina, che decide dove tornare.';

export const auth: Samples = {
  'zel-invalid-credentials-modal': { data: null },
  'zel-form-password-dimenticata': { note: CANCEL },
  'zel-form-username-dimenticato': { note: CANCEL },
};
