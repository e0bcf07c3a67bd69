/*
 * Sends forecasts to the server as pasted text or as a spreadsheet, reads them back as a list or
 * as curves, and downloads templates, forecast files and curve sheets. A concrete subclass
 * supplies the base address, which the calls share, except for the GraphQL list and the token for
 * a forecast's file. Both ways of sending pass through one helper that drops the cached lists at
 * the end. File downloads first obtain a token and then build the file's address from it.
 */
import { inject } from '@angular/core';
import { AsyncValidatorFn, FormControl, FormGroup } from '@angular/forms';
import { startOfDay } from 'date-fns';
import { Observable, defer, finalize, map, of, switchMap, tap } from 'rxjs';
import { acceptUnchecked } from '@qor/forms/unchecked';
import { toDateTimeString } from '@vesk-common/text/server-dates';
import { uploadAuthorization } from '@vesk-common/uploader/upload-authorization';
import { UploadQueue, UploadTarget } from '@vesk-common/uploader/upload-queue';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { DownloadEnd, DownloadToken } from '@vesk-common/downloads/download-file-base.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import {
  graphqlutils_prepareArgArray,
  graphqlutils_prepareListPart,
  prepareGraphQLQuery,
  wholeNumber,
} from '@vesk-common/graphql/graph-ql-utils';
import { getFileExtensionsAllowedFilter } from '@vesk-common/uploader/upload-file-extensions-filter';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { debouncedAsyncValidator } from '@vesk-common/validators/debounced-async-validator';
import { $api } from '@vesk-common-root/api';
import { ByPod } from '@vesk-front/misure-elettriche/models/misure';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { checkForecastTable, parseTextToMatrix } from '../models/forecast-table';
import {
  ForecastTemplate,
  ForecastTemplateRequest,
  ForecastText,
  Previsione,
  PrevisioniCurveFilters,
  PrevisioniCurveGiorno,
  PrevisioniQuery,
} from '../models/previsioni';

/** Sends and loads forecasts. Consumption and production have different addresses. */
export abstract class PrevisioniService {
  private readonly downloads = inject(DownloadFileService);
  private readonly http = inject(AuthHttpService);
  private readonly sedi = inject(SediService);

  /**
   * Paths are appended without a separator, as in `${baseEndpointUrl}save-text`, so the address
   * must end with a slash.
   */
  protected constructor(private readonly baseEndpointUrl: string) {}

  /** Downloads an empty template for a period. */
  downloadTemplate(type: ForecastTemplate, request: ForecastTemplateRequest): void {
    this.downloads.downloadFile(
      `${this.baseEndpointUrl}template/token`,
      request,
      this.fileAt(`template/${type}/`),
    );
  }

  uploadForecastText(
    idSede: number,
    { forecastText, email }: ForecastText,
    idAnagrafica: number,
    idContatto: number,
  ): Observable<unknown> {
    // The text is parsed when the method is called, not when the result is subscribed to.
    return this.refreshListsAfter(
      this.http.post(`${this.baseEndpointUrl}save-text`, {
        forecastMatrix: parseTextToMatrix(forecastText),
        email,
        idSede,
        idAnagrafica,
        idContatto,
      }),
    );
  }

  /** Makes the queue for one spreadsheet, for `uploadForecastFile`. */
  getFileUploader(): UploadQueue {
    // The limit of one file matters to `upload`, which completes at the first success and so could
    // not report a second file.
    return new UploadQueue({
      queueLimit: 1,
      filters: [getFileExtensionsAllowedFilter(['xls', 'xlsx'])],
      keepsFailed: true,
    });
  }

  /** Emits once when the file has arrived. Unsubscribing cancels the upload. */
  uploadForecastFile(queue: UploadQueue, fields: UploadTarget['fields']): Observable<void> {
    const url = `${this.baseEndpointUrl}save-file`;
    // The token comes first, on subscription. If that request fails, nothing is uploaded, the
    // error reaches the caller and the lists are still refreshed.
    return this.refreshListsAfter(
      uploadAuthorization(this.http).pipe(
        switchMap((authToken) => upload(queue, { url, authToken, fields })),
      ),
    );
  }

  get(query: PrevisioniQuery): Observable<Previsione[]> {
    // The query text is built anew for each subscription, and an exception while building it
    // arrives as an error of the Observable instead of being thrown at the caller. With
    // `forceReload` Apollo neither reads nor writes its cache.
    return defer(() =>
      this.http.query(
        `{ previsioni(${prepareQueryArgs(query)}) {${prepareGraphQLQuery(['iDPrevisione', ...query.properties])} } }`,
        null,
        ({ previsioni }: { previsioni: Previsione[] }) => previsioni,
        query.forceReload ? { fetchPolicy: 'no-cache' } : {},
      ),
    );
  }

  /** Downloads the file of a forecast. */
  downloadForecast(idPrevisione: number): void {
    this.downloads.downloadFile(
      $api`authorization/auth-operation-token`,
      { operationType: 'forecast-download', operationData: String(idPrevisione) },
      this.fileAt('download/'),
    );
  }

  /** Checks a pasted table for the chosen site. If the site can't be loaded, the table is accepted. */
  createUploadTextValidator(sedeForm: FormGroup<{ idSede: FormControl<number | null> }>): AsyncValidatorFn {
    const { idSede } = sedeForm.controls;
    // The site is read when the check runs, so one validator follows later choices in the form.
    // Today's date is taken when the site's details arrive, so a form left open past midnight is
    // checked against the new day.
    const check = debouncedAsyncValidator((text: string) =>
      this.sedi
        .getDettaglio(idSede.value ?? 0, [])
        .pipe(map(({ podpdr }) => checkForecastTable(text, podpdr, startOfDay(new Date())))),
    );
    // Decided at each validation: without a site there are no supply points to compare the table
    // with.
    return (control) => (idSede.value ? check(control) : acceptUnchecked(control));
  }

  /** Emits null if there are no forecasts. */
  getCurve(filters: PrevisioniCurveFilters): Observable<ByPod<PrevisioniCurveGiorno> | null> {
    // The spread must come first, because the later `idSedi`, converted to text, replaces the
    // numeric one.
    const params = { ...toCurveQuery(filters), idSedi: filters.idSedi.map(String) };
    return this.http
      .get<VeskResponse<ByPod<PrevisioniCurveGiorno>>>(`${this.baseEndpointUrl}curve/HH`, {
        params,
      })
      .pipe(veskResponseData);
  }

  /** Emits how the download ended. */
  downloadCurveExcel(filters: PrevisioniCurveFilters): Observable<DownloadEnd> {
    return this.downloads.downloadFile(`${this.baseEndpointUrl}curve/HH/excel`, toCurveQuery(filters));
  }

  /** Makes lists read again, also after an error, because the server may have saved the forecast. */
  private refreshListsAfter<T>(sending: Observable<T>): Observable<T> {
    // `finalize` also runs on unsubscription, which covers a cancelled upload whose file may have
    // arrived already.
    return sending.pipe(finalize(() => this.http.apollo.forget()));
  }

  private fileAt(path: string): (token: DownloadToken) => string {
    // The token is encoded because characters such as `&` or `+` would change the meaning of the
    // query string.
    return ({ access_token }) => `${this.baseEndpointUrl}${path}?token=${encodeURIComponent(access_token)}`;
  }
}

/**
 * Turns the callbacks of the queue into an Observable. The `unsubscribe` handler of `tap` runs
 * only when the subscriber leaves early, not after success or an error, so only a cancelled upload
 * clears the queue.
 */
function upload(queue: UploadQueue, target: UploadTarget): Observable<void> {
  return new Observable<void>((subscriber) => {
    // Set before the upload starts, so that no answer is missed. It replaces earlier handlers, so
    // a queue can serve only one subscriber at a time.
    queue.events = {
      onSuccess: () => {
        subscriber.next();
        subscriber.complete();
      },
      onError: (_file, _reply, status) => subscriber.error({ status }),
    };
    queue.upload(of(target));
  }).pipe(tap({ unsubscribe: () => queue.clear() }));
}

function toCurveQuery({ from, to, idSedi, idAnagrafica }: PrevisioniCurveFilters) {
  return { from: toDateTimeString(from), to: toDateTimeString(to), idSedi, idAnagrafica };
}

function prepareQueryArgs(query: PrevisioniQuery): string {
  const { idPrevisione, idTipoPrevisione } = query;
  // Falsy parts are filtered out, so a missing or zero `idPrevisione` sets no condition. In the
  // list of types a null becomes an empty place: [1, null, 2] gives `[1,,2]`, which GraphQL reads
  // as two values because it ignores commas.
  return [
    idPrevisione && `idPrevisione: ${wholeNumber(idPrevisione)}`,
    graphqlutils_prepareArgArray('idAnagrafica', (query.idAnagrafica ?? []).map(String)),
    graphqlutils_prepareArgArray('idContattoUpload', (query.idContattoUpload ?? []).map(wholeNumber)),
    graphqlutils_prepareArgArray('idSedi', (query.idSede ?? []).map(wholeNumber)),
    idTipoPrevisione?.length &&
      `idTipoPrevisione: [${idTipoPrevisione.map((id) => id && wholeNumber(id)).join()}]`,
    ...graphqlutils_prepareListPart(query, 'idprevisione'),
  ]
    .filter(Boolean)
    .join(',');
}
