/*
 * Sends the requests of the shared forecast service to the paths for production.
 */
import { Injectable } from '@angular/core';
import { $api } from '@vesk-common-root/api';
import { PrevisioniService } from './previsioni.service';

@Injectable({ providedIn: 'root' })
export class PrevisioniProduzioneService extends PrevisioniService {
  constructor() {
    super($api`previsioni/produzione/`);
  }
}
