import { Injectable, inject } from '@angular/core';
import { DetailSourceConfig } from '../models/detail-config';
import { DETAIL_CONFIGURATIONS } from './detail-configurations';

@Injectable({ providedIn: 'root' })
export class DetailSourceConfigService {
  private readonly sources = inject(DETAIL_CONFIGURATIONS);

  /** All screens share the returned object. */
  getSource(detailId: string): DetailSourceConfig | undefined {
    return this.sources.find((source) => source.detailId === detailId);
  }
}
