import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { DocumentFilters } from '../models/document-filters';
import { DownloadCenterFile, DownloadCenterFilesQuery } from '../models/download-center-file';
import { DownloadCenterService } from './download-center.service';
import { followDocuments } from './follow-documents';

const file = (idDownl: number, idCategory = 1) => ({ idDownl, idCategory }) as DownloadCenterFile;

describe('documents of several visibilities', () => {
  const filters = signal<DocumentFilters>({});
  const idAnagrafica = signal([7]);
  let searches: { query: DownloadCenterFilesQuery; answer: Subject<DownloadCenterFile[]> }[];

  const follow = () => {
    searches = [];
    filters.set({});
    idAnagrafica.set([7]);
    const findFiles = (query: DownloadCenterFilesQuery) => {
      const answer = new Subject<DownloadCenterFile[]>();
      searches.push({ query, answer });
      return answer;
    };
    TestBed.configureTestingModule({
      providers: [{ provide: DownloadCenterService, useValue: { findFiles } }],
    });
    return open();
  };
  const open = () => {
    const documents = TestBed.runInInjectionContext(() =>
      followDocuments(() => ({
        idAnagrafica: idAnagrafica(),
        visibilities: ['PUBLIC', 'SEGMENT'],
        categories: [16, 1],
        filters: filters(),
      })),
    );
    return async () => {
      TestBed.tick();
      await Promise.resolve();
      TestBed.tick();
      const { files, others } = documents;
      return files.isLoading()
        ? 'loading'
        : [files.value()?.map(({ idDownl }) => idDownl), files.hasFailed(), others.hasFailed()];
    };
  };
  const answer = (search: number, files: DownloadCenterFile[]) => {
    searches[search].answer.next(files);
    searches[search].answer.complete();
  };
  const refuse = (search: number) => searches[search].answer.error(new Error('refused'));

  it('are joined in the order of these, once all have come', async () => {
    const shown = follow();
    expect(await shown()).toBe('loading');
    expect(searches.map(({ query }) => query)).toEqual([
      { idAnagrafica: [7], visibility: 'PUBLIC', categories: ['16', '1'] },
      { idAnagrafica: [7], visibility: 'SEGMENT', categories: ['16', '1'] },
    ]);
    answer(1, [file(3), file(1)]);
    expect(await shown()).toBe('loading');
    answer(0, [file(1)]);
    expect(await shown()).toEqual([[1, 3, 1], false, false]);
  });

  it('follow the latest filter, also one that changes while they load', async () => {
    const shown = follow();
    await shown();
    filters.set({ idCategories: [2] });
    await shown();
    expect(searches.map(({ answer }) => answer.observed)).toEqual([false, false, true, true]);
    answer(2, [file(1, 1), file(2, 2)]);
    answer(3, [file(3, 3)]);
    expect(await shown()).toEqual([[2], false, false]);
  });

  it('are shown where another search was refused; there are not none, unless every search says so', async () => {
    const shown = follow();
    await shown();
    refuse(0);
    answer(1, [file(3)]);
    expect(await shown()).toEqual([[3], false, true]);

    filters.set({ idCategories: [2] });
    await shown();
    refuse(2);
    answer(3, [file(3)]);
    expect(await shown()).toEqual([[], true, false]);
  });

  it('are there at once for who comes back, whatever the filters were, but those of another record', async () => {
    const shown = follow();
    await shown();
    answer(0, [file(1)]);
    answer(1, []);
    await shown();
    expect(await open()()).toEqual([[1], false, false]);
    expect(searches).toHaveLength(2);
    filters.set({ idCategories: [2] });
    expect(await open()()).toEqual([[], false, false]);

    idAnagrafica.set([8]);
    expect(await open()()).toBe('loading');
  });
});
