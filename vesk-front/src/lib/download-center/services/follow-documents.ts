import { Injectable, computed, inject } from '@angular/core';
import { Observable, catchError, defaultIfEmpty, forkJoin, map, of, tap } from 'rxjs';
import { Loaded } from '@vesk-common/loading/loaded';
import { Followed, followSelection } from '@vesk-common/loading/follow-selection';
import { MAX_ANSWER_AGE } from '@vesk-common/graphql/max-answer-age';
import { DocumentFilters, passesFilters } from '../models/document-filters';
import { DownloadCenterFile } from '../models/download-center-file';
import { DownloadCenterService } from './download-center.service';

interface DocumentsQuery {
  /** Customer records whose documents are wanted. */
  idAnagrafica: number[];
  /** Each is asked for by itself; their documents follow each other in this order. */
  visibilities: readonly string[] | null | undefined;
  /** None: every category. */
  categories: readonly (number | string)[] | null | undefined;
  filters: DocumentFilters;
}

type Answer = DownloadCenterFile[] | { failure: unknown };

interface Answers {
  all: DownloadCenterFile[];
  /** No search was refused. */
  isComplete: boolean;
}

export interface DocumentsFound extends Answers {
  /** Those that pass the filters. */
  files: DownloadCenterFile[];
}

interface FollowedDocuments {
  readonly found: Followed<DocumentsFound>;
  /** Failed where there is nothing to show because a search was refused. */
  readonly files: Followed<DownloadCenterFile[]>;
  /** Failed where `files` lacks those of a refused search. */
  readonly others: Loaded;
}

/** The last answers, for who comes back to their page. */
@Injectable({ providedIn: 'root' })
class LastSearch {
  private readonly service = inject(DownloadCenterService);
  private last?: { asked: string; answers: Answers; time: number };

  search(query: DocumentsQuery): Observable<Answers> {
    const [asked, time] = [textOf(query), Date.now()];
    return search(this.service, query).pipe(
      tap((answers) => (this.last = answers.isComplete ? { asked, answers, time } : undefined)),
    );
  }

  /** Whatever the filters are: who leaves before a change of theirs is answered finds the documents there too. */
  recall(query: DocumentsQuery): Observable<Answers> | null {
    const { last } = this;
    const isThere = last?.asked === textOf(query) && Date.now() - last.time < MAX_ANSWER_AGE;
    return isThere ? of(last.answers) : null;
  }
}

const textOf = ({ idAnagrafica, visibilities, categories }: DocumentsQuery) =>
  JSON.stringify([idAnagrafica, visibilities, categories]);

/** Looks for documents, anew with each filter: the latest one counts, whenever it was chosen. */
export function followDocuments(query: () => DocumentsQuery | undefined): FollowedDocuments {
  const last = inject(LastSearch);
  let hasBegun = false;
  const found = followSelection(query, (wanted) => {
    const answers = (!hasBegun && last.recall(wanted)) || last.search(wanted);
    hasBegun = true;
    return answers.pipe(
      map(({ all, isComplete }) => ({
        all,
        isComplete,
        files: all.filter((file) => passesFilters(file, wanted.filters)),
      })),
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

function search(
  service: DownloadCenterService,
  { idAnagrafica, visibilities, categories }: DocumentsQuery,
): Observable<Answers> {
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
      return { all, isComplete: failed.length === 0 };
    }),
  );
}
