import { computed, inject } from '@angular/core';
import { prepareParamsFromTable } from '@vesk-common/graphql/graph-ql-utils';
import {
  createTableConfig,
  getTableActionLink,
} from './components/vesk-dalo-table/models/vesk-dalo-table-config';
import { TableConfig } from './models/table-config';
import {
  TableSourceConfig,
  mapTableSourceActions,
  mapTableSourceColumns,
} from './models/table-source-config';
import { TableConfigService } from './providers/table-config.service';

/** Replaces the screen's page size by ten rows. */
export const tenToAPage = (tableConfig?: TableConfig | null) =>
  tableConfig && { ...tableConfig, rowsPerPage: 10 };

/** The table of one list, as a screen configures it. */
export function injectTable(
  tableId: string,
  tableConfig: () => TableConfig | null | undefined,
  adjust = (source: TableSourceConfig) => source,
) {
  const known = inject(TableConfigService).getConfig(tableId);
  if (!known) {
    throw new Error(`No table has the id "${tableId}".`);
  }
  const source = adjust(known);
  const columns = mapTableSourceColumns(source.columns);
  const actions = mapTableSourceActions(source.actions);
  const config = computed(() => createTableConfig(source, tableConfig()));
  return {
    config,
    /** Paths of the fields that the table shows, for the query to the server. */
    properties: computed(() => prepareParamsFromTable(tableConfig() ?? {}, columns, actions)),
    /** The page that the screen links to an action. */
    pageOf: (actionRef: string) => getTableActionLink(config(), actionRef),
  };
}
