import { ValidatorFn } from '@angular/forms';
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { TypedSite, checkSites } from '@vesk-common/ticketing/utils/sites-rule';

/** A limit that only sites of one type break. */
export interface TipoSedeError {
  value: number;
  idTipoSede: number;
}

export class SediValidator {
  /** For the ids of chosen sites, out of those that are offered. */
  static getValidator(config: MotiviReclamoConfig, sedi: readonly TypedSite[]): ValidatorFn {
    return (control) => {
      const error = checkSites(config, control.value ?? [], sedi);
      if (!error) {
        return null;
      }
      const { min, max, idTipoSede } = error;
      const side = min === undefined ? 'max' : 'min';
      const value = min ?? max;
      return idTipoSede === undefined
        ? { [`${side}Sedi`]: value }
        : { [`${side}TipoSede`]: { value, idTipoSede } };
    };
  }
}
