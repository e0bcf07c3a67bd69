import { computed, inject } from '@angular/core';
import { catchError, defaultIfEmpty, forkJoin, map, of } from 'rxjs';
import { Loaded } from '@vesk-common/loading/loaded';
import { Followed, followSelection } from '@vesk-common/utils/follow-selection';
import { DocumentFilters, passesFilters } from '../models/document-filters';
import { DownloadCenterFile } from '../models/download-center-file';
import { DownloadCenterService } from './download-center.service';

export interface DocumentsQuery {
  /** Customer records whose documents are wanted. */
  idAnagrafica: number[];
  /** Each is asked for by itself; their documents follow each other in this order. */
  visibilities: readonly string[] | null | undefined;
  /** None: every category. */
  categories: readonly (number | string)[] | null | undefined;
  filters: DocumentFilters;
}

/** Nothing where the search was refused. */
type Answer = DownloadCenterFile[] | null;

export interface DocumentsFound {
  all: DownloadCenterFile[];
  /** Those that pass the filters. */
  files: DownloadCenterFile[];
  /** No search was refused. */
  isComplete: boolean;
}

export interface FollowedDocuments {
  readonly found: Followed<DocumentsFound>;
  /** Failed where there is nothing to show because a search was refused. */
  readonly files: Followed<DownloadCenterFile[]>;
  /** Failed where `files` lacks those of a refused search. */
  readonly others: Loaded;
}

/** Looks for documents, anew with each filter: the latest one counts, whenever it was chosen. */
export function followDocuments(query: () => DocumentsQuery | undefined): FollowedDocuments {
  const service = inject(DownloadCenterService);
  const found = followSelection(query, ({ idAnagrafica, visibilities, categories, filters }) => {
    const searches = (visibilities ?? []).map((visibility) =>
      service
        .findFiles({ idAnagrafica, visibility, categories: (categories ?? []).map(String) })
        .pipe(catchError(() => of(null))),
    );
    return forkJoin(searches).pipe(
      defaultIfEmpty<Answer[], Answer[]>([]),
      map((answers): DocumentsFound => {
        const all = answers.flatMap((files) => files ?? []);
        return {
          all,
          files: all.filter((file) => passesFilters(file, filters)),
          isComplete: !answers.includes(null),
        };
      }),
    );
  });
  const lacks = computed(() => found.value()?.isComplete === false);
  const isEmpty = computed(() => !found.value()?.files.length);
  const { isLoading, reload } = found;
  return {
    found,
    files: {
      value: computed(() => found.value()?.files),
      isLoading,
      hasFailed: computed(() => found.hasFailed() || (lacks() && isEmpty())),
      reload,
    },
    others: { isLoading, hasFailed: computed(() => lacks() && !isEmpty()), reload },
  };
}
