import { Injectable } from '@angular/core';
import { TableSourceConfig } from '../models/table-source-config';
import { injectTableSources } from './table-configurations';

@Injectable({ providedIn: 'root' })
export class TableConfigService {
  readonly sources = injectTableSources();

  getConfig(tableId: string): TableSourceConfig | undefined {
    return this.sources.find((source) => source.tableId === tableId);
  }
}
