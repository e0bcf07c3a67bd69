import type { Feature } from '../feature.ts';
import { issueFileToken } from '../file-tokens.ts';

/** A download needs such a token. */
export const feature: Feature = {
  routes: {
    'GET api/authorization/auth-operation-token': (call) => {
      void call.person;
      return issueFileToken({
        call,
        operationType: call.query.get('operationType') ?? '',
        operationData: call.query.get('operationData') ?? '',
      });
    },
  },
};
