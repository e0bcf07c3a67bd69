export type { LookupBase } from './models/lookup-base';
export { DocumentiService } from '../for-other-programs/documenti.service';
export { LookupService } from './services/lookup.service';
