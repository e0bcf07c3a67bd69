import { Injectable, computed, inject } from '@angular/core';
import { Observable, catchError, defaultIfEmpty, forkJoin, map, of, tap } from 'rxjs';
import { Loaded } from '@vesk-common/loading/loaded';
import { Followed, followSelection } from '@vesk-common/utils/follow-selection';
import { MAX_ANSWER_AGE } from '@vesk-common/utils/max-answer-age';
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

type Answer = DownloadCenterFile[] | { failure: unknown };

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

/** The last search, for who comes back to its page. */
@Injectable({ providedIn: 'root' })
class LastSearch {
  private last?: { query: string; found: DocumentsFound; time: number };

  answer(query: DocumentsQuery, search: () => Observable<DocumentsFound>): Observable<DocumentsFound> {
    const [text, time] = [JSON.stringify(query), Date.now()];
    if (this.last?.query === text && time - this.last.time < MAX_ANSWER_AGE) {
      return of(this.last.found);
    }
    return search().pipe(
      tap((found) => (this.last = found.isComplete ? { query: text, found, time } : undefined)),
    );
  }
}

/** Looks for documents, anew with each filter: the latest one counts, whenever it was chosen. */
export function followDocuments(query: () => DocumentsQuery | undefined): FollowedDocuments {
  const service = inject(DownloadCenterService);
  const last = inject(LastSearch);
  const found = followSelection(query, (wanted) => last.answer(wanted, () => search(service, wanted)));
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

function search(
  service: DownloadCenterService,
  { idAnagrafica, visibilities, categories, filters }: DocumentsQuery,
): Observable<DocumentsFound> {
  const searches = (visibilities ?? []).map((visibility) =>
    service
      .findFiles({ idAnagrafica, visibility, categories: (categories ?? []).map(String) })
      .pipe(catchError((failure: unknown) => of({ failure }))),
  );
  return forkJoin(searches).pipe(
    defaultIfEmpty<Answer[], Answer[]>([]),
    map((answers) => {
      const all = answers.flatMap((files) => ('failure' in files ? [] : files));
      const failed = answers.filter((answer) => 'failure' in answer);
      if (failed.length > 0 && failed.length === answers.length) {
        throw failed[0].failure;
      }
      return {
        all,
        files: all.filter((file) => passesFilters(file, filters)),
        isComplete: failed.length === 0,
      };
    }),
  );
}
