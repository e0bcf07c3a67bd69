export * from './components/vesk-dalo-table/models/vesk-dalo-table-config';
export * from './models/table-column-width';
export * from './models/table-config';
export * from './models/table-item-visibility';
export * from './models/table-source-config';
export { TABLE_CONFIGURATIONS, TableConfigService } from './providers/table-config.service';
