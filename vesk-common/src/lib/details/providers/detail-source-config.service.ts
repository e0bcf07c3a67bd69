/*
 * Keeps one list of detail sources for the application and finds them by exact id.
 */
import { Injectable } from '@angular/core';
import { DetailSourceConfig } from '../models/detail-config';
import { injectDetailSources } from './detail-configurations';

@Injectable({ providedIn: 'root' })
export class DetailSourceConfigService {
  /**
   * `injectDetailSources` calls `inject`, which works here because field initializers run in the
   * injection context.
   */
  readonly sources = injectDetailSources();

  /** All screens share the returned object. */
  getSource(detailId: string): DetailSourceConfig | undefined {
    return this.sources.find((source) => source.detailId === detailId);
  }
}
