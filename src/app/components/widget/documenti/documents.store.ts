import { ActionReducer, SelectionStore, createStateStoreSelector } from '@dalo/store/store-class';
import { DocumentFilters } from '@vesk-front/download-center/models/document-filters';

/** Says which documents the page shows. */
export class FilterDocuments {
  static readonly type = '[Documents] Filter';
  readonly type = FilterDocuments.type;

  constructor(readonly filters: Pick<DocumentFilters, 'idCategories' | 'period'>) {}
}

@SelectionStore<DocumentFilters>({})
export class DocumentsStore {
  static readonly $filters$ = createStateStoreSelector<DocumentFilters>(DocumentsStore);

  @ActionReducer(FilterDocuments)
  filter(_state: DocumentFilters, { filters }: FilterDocuments): DocumentFilters {
    return filters;
  }
}
