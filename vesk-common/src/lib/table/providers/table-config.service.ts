import { Injectable, inject } from '@angular/core';
import { TableSourceConfig } from '../models/table-source-config';
import { TABLE_CONFIGURATIONS } from './table-configurations';

@Injectable({ providedIn: 'root' })
export class TableConfigService {
  private readonly sources = inject(TABLE_CONFIGURATIONS);

  getConfig(tableId: string): TableSourceConfig | undefined {
    return this.sources.find((source) => source.tableId === tableId);
  }
}
