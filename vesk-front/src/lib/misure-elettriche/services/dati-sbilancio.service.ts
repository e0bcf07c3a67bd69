import { Injectable } from '@angular/core';
import { $api } from '@vesk-common-root/api';
import { DatiSbilancio } from '../models/misure';
import { DatiMisureService } from './dati-misure.service';

/** Loads hourly measured and expected energy. */
@Injectable({ providedIn: 'root' })
export class DatiSbilancioService extends DatiMisureService<DatiSbilancio> {
  constructor() {
    super($api`misure/sbilancio`);
  }
}
