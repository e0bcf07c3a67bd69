import { Injectable, inject } from '@angular/core';
import { Observable, defaultIfEmpty, forkJoin, map, of } from 'rxjs';
import { toDate } from '@vesk-common/text/server-dates';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { DownloadEnd } from '@vesk-common/downloads/download-file-base.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { $api } from '@vesk-common-root/api';
import { DownloadCenterFile, DownloadCenterFilesQuery } from '../models/download-center-file';

const OPERATION = 'download-center-file';

/** Searches and downloads the documents that the retailer publishes. */
@Injectable({ providedIn: 'root' })
export class DownloadCenterService {
  private readonly http = inject(AuthHttpService);
  private readonly downloads = inject(DownloadFileService);

  findFiles(query: DownloadCenterFilesQuery): Observable<DownloadCenterFile[]> {
    return query.idAnagrafica?.length
      ? this.http
          .post<DownloadCenterFile[]>($api`download-center/files`, query)
          .pipe(map((files) => files.map((file) => ({ ...file, fileDateTime: toDate(file.fileDateTime) }))))
      : of([]);
  }

  /** Loads the documents of several visibilities, in this order. Fails if one of the searches fails. */
  findAll(
    idAnagrafica: number[],
    visibilities: readonly string[],
    categories: readonly (number | string)[] = [],
  ): Observable<DownloadCenterFile[]> {
    const searches = visibilities.map((visibility) =>
      this.findFiles({ idAnagrafica, visibility, categories: categories.map(String) }),
    );
    return forkJoin(searches).pipe(
      defaultIfEmpty([]),
      map((lists) => lists.flat()),
    );
  }

  /** Emits how the download ended. The customer is told about a failure. */
  downloadFile({
    idAnagrafica,
    fileToken,
  }: {
    idAnagrafica: number;
    fileToken: string;
  }): Observable<DownloadEnd> {
    return this.downloads.downloadFile(
      $api`authorization/auth-operation-token?operationType=${OPERATION}&operationData=${fileToken}`,
      null,
      ({ access_token }) =>
        $api.raw`download-center/download?idAnagrafica=${idAnagrafica}&permissionToken=${access_token}`,
    );
  }

  /** Downloads several documents in one file. */
  downloadBulkFiles(files: { idAnagrafica: number; fileTokens: string[] }): Observable<DownloadEnd> {
    return this.downloads.downloadFile(
      $api`authorization/auth-operation-token`,
      { operationType: OPERATION, operationData: files.fileTokens.join(',') },
      ({ access_token }) =>
        $api.raw`download-center/download-bulk?idAnagrafica=${files.idAnagrafica}&permissionToken=${access_token}`,
    );
  }
}
