export type { LookupBase } from './models/lookup-base';
export { DocumentiService } from './services/documenti.service';
export { LookupService } from './services/lookup.service';
