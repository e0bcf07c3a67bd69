import { Directive, computed, inject, input, output } from '@angular/core';
import { injectTable, tenToAPage } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { LoadedInput } from '@vesk-common/loading/follow-selection';
import { ConsumiConfiguration } from '../../models/consumi';

/** The shared part of the tables for electricity and gas. */
@Directive()
export abstract class ConsumiTable<T extends object> {
  readonly consumi$ = input<LoadedInput<readonly T[]>>();
  readonly config = input<ConsumiConfiguration>();
  readonly tableConfig = input<TableConfig>();
  readonly canExport = input(true);
  readonly onExcelExport = output();

  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  protected readonly table;
  protected readonly title = computed(() => (this.isMobileApp ? undefined : this.table.config().title));

  protected constructor(tableId: string) {
    this.table = injectTable(tableId, () => tenToAPage(this.tableConfig()));
  }
}
