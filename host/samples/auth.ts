import { Samples } from './sample';

export const auth: Samples = {
  'zel-invalid-credentials-modal': { data: null },
};
