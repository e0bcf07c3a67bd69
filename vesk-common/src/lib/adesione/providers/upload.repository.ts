/*
 * Lists and deletes the files uploaded for a contract. Both calls name the contract by
 * `tokenAdesione` in the path and send the separate `authToken` as the query parameter `token`, so
 * the two must not be swapped.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { $tavrel } from '@vesk-common-root/api';
import { HttpService } from '@vesk-common/http/http.service';
import { UploadEntry } from '../models/adesione';

/** The uploaded files of a contract. `uploadSettingsGuid` is the id of an upload element. */
@Injectable({ providedIn: 'root' })
export class UploadRepository {
  private readonly http = inject(HttpService);

  getUploadList(
    tokenAdesione: string,
    uploadSettingsGuid: string,
    authToken: string | null,
  ): Observable<UploadEntry | null> {
    return this.http.get($tavrel`v1/retailer/${tokenAdesione}/upload-zelk/${uploadSettingsGuid}`, {
      params: { token: authToken },
    });
  }

  /**
   * Deletion is a POST with an empty body; the query parameter `action=delete` tells the server
   * what to do with the upload.
   */
  deleteFile(tokenAdesione: string, idUploadLog: number, authToken: string | null): Observable<unknown> {
    return this.http.post($tavrel`v1/retailer/${tokenAdesione}/uploadlog/${idUploadLog}`, null, {
      params: { action: 'delete', token: authToken },
    });
  }
}
