import { Injectable } from '@angular/core';
import { $api } from '@vesk-common-root/api';
import { DatiCurve, MisureFilters } from '../models/misure';
import { DatiMisureService } from './dati-misure.service';

/** Loads the hourly energy of several sites. */
@Injectable({ providedIn: 'root' })
export class DatiCurveService extends DatiMisureService<DatiCurve> {
  constructor() {
    super($api`misure/curve/HH`);
  }

  protected override sitesOf({ idSedi }: MisureFilters) {
    return { idSedi: idSedi.map(String) };
  }
}
