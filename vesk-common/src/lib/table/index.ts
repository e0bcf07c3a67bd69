export * from './components/vesk-dalo-table/models/vesk-dalo-table-config';
export { IntlPaginatorService } from './intl-paginator/intl-paginator.service';
export * from './models/table-column-width';
export * from './models/table-config';
export * from './models/table-item-visibility';
export * from './models/table-source-config';
export { TableConfigService } from './providers/table-config.service';
export { TABLE_CONFIGURATIONS } from './providers/table-configurations';
