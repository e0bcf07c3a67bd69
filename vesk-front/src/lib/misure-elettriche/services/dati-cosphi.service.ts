import { Injectable } from '@angular/core';
import { $api } from '@vesk-common-root/api';
import { DatiCosPhi } from '../models/misure';
import { DatiMisureService } from './dati-misure.service';

/** Loads hourly energy with its power factor. */
@Injectable({ providedIn: 'root' })
export class DatiCosPhiService extends DatiMisureService<DatiCosPhi> {
  constructor() {
    super($api`misure/cosphi`);
  }
}
