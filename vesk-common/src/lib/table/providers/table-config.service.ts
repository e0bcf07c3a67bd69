import { Injectable, InjectionToken, inject } from '@angular/core';
import { VeskPipeService } from '@vesk-common/pipes';
import { TableSourceConfig } from '../models/table-source-config';
import { generateTableConfig as consumiFatturatiEnergia } from './tables/consumi-fatturati-energia.table';
import { generateTableConfig as storicoLettureEnergia } from './tables/storico-letture-energia.table';
import { generateTableConfig as storicoLettureGas } from './tables/storico-letture-gas.table';

/** Made once, with the first list. Lists copy the records before they change them. */
export const TABLE_CONFIGURATIONS = new InjectionToken<TableSourceConfig[]>('VeskTableConfigurations', {
  providedIn: 'root',
  factory: () => {
    const pipes = inject(VeskPipeService);
    return [consumiFatturatiEnergia, storicoLettureGas, storicoLettureEnergia].map((generate) =>
      generate(pipes),
    );
  },
});

@Injectable({ providedIn: 'root' })
export class TableConfigService {
  private readonly sources = inject(TABLE_CONFIGURATIONS);

  getConfig(tableId: string): TableSourceConfig | undefined {
    return this.sources.find((source) => source.tableId === tableId);
  }
}
