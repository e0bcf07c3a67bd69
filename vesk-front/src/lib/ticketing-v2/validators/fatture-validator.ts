import { ValidatorFn } from '@angular/forms';
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';

export class FattureValidator {
  /** For the ids of chosen invoices. A limit of 0 is none. */
  static getValidator({ minNumeroFatture, maxNumeroFatture }: MotiviReclamoConfig): ValidatorFn {
    return ({ value }) => {
      const count = value?.length ?? 0;
      if (count > (maxNumeroFatture || Infinity)) {
        return { maxFatture: maxNumeroFatture };
      }
      return count < (minNumeroFatture ?? 0) ? { minFatture: minNumeroFatture } : null;
    };
  }
}
