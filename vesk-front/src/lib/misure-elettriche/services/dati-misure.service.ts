import { HttpContext } from '@angular/common/http';
import { inject } from '@angular/core';
import { Observable } from 'rxjs';
import { toDateTimeString } from '@vesk-common/text/server-dates';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { DownloadEnd } from '@vesk-common/downloads/download-file-base.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { CALL_TIMEOUT, MINUTE } from '@vesk-common/http/server-calls';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { MisureFilters } from '../models/misure';

const periodOf = ({ idConfig, dal, al, idAnagrafica }: MisureFilters) => ({
  idConfig: String(idConfig),
  dal: toDateTimeString(dal),
  al: toDateTimeString(al),
  idAnagrafica,
});

/**
 * Five minutes for the first part of the answer, because the server may write thousands of rows before it sends any.
 */
const ANY_NUMBER_OF_SITES = new HttpContext().set(CALL_TIMEOUT, 5 * MINUTE);

/** Loads the measures of one kind, which have their own address. */
export abstract class DatiMisureService<T> {
  private readonly http = inject(AuthHttpService);
  private readonly downloads = inject(DownloadFileService);

  protected constructor(private readonly url: string) {}

  /** Emits null if there are no measures. */
  get(filters: MisureFilters): Observable<T | null> {
    const params = { ...periodOf(filters), ...this.sitesOf(filters) };
    return this.http.get<VeskResponse<T>>(this.url, { params }).pipe(veskResponseData);
  }

  /** Emits how the download ended. */
  downloadExcel(filters: MisureFilters): Observable<DownloadEnd> {
    const { idSedi, massive = false, exportInColumn } = filters;
    return this.downloads.downloadFile(
      `${this.url}/excel`,
      { ...periodOf(filters), idSedi, massive, ...(exportInColumn !== undefined && { exportInColumn }) },
      undefined,
      undefined,
      undefined,
      massive ? ANY_NUMBER_OF_SITES : undefined,
    );
  }

  /** Most kinds are shown for a single site. */
  protected sitesOf({ idSedi }: MisureFilters): Record<string, string | string[]> {
    return { idSede: String(idSedi[0]) };
  }
}
