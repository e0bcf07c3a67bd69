/*
 * Checks the requests that the forecast services send and what they make of the answers:
 * downloads, curves, pasted text, uploads, list queries and the choice of files. Most tests use
 * the mock server; the list queries are caught at AuthHttpService, before they are sent. The
 * consumption and production services share their code, so each test picks one of them, and the
 * paths show which.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { firstValueFrom, of } from 'rxjs';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { answerUploads } from '@vesk-common/uploader/testing/answer-uploads';
import { $api } from '@vesk-common-root/api';
import { PrevisioniQuery } from '../models/previsioni';
import { PrevisioniConsumoService } from './previsioni-consumo.service';
import { PrevisioniProduzioneService } from './previsioni-produzione.service';
import { PrevisioniService } from './previsioni.service';

const from = new Date(2026, 2, 1);
const to = new Date(2026, 2, 31, 23, 59, 59);
const curve = { from, to, idSedi: [7001, 7002], idAnagrafica: [1001] };

describe('forecasts', () => {
  let server: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: [...provideMockServer()],
    });
    server = TestBed.inject(HttpTestingController);
  });

  // Each case gives the call, the path and body of the request for a token, and the path of the
  // file. The layout "column" is only part of the path of the file. A sent file gets its token
  // from a general path outside the prefix of the service, with its id as the text '5'.
  it.each<[string, Type<PrevisioniService>, (service: PrevisioniService) => unknown, string, object, string]>(
    [
      [
        'a template',
        PrevisioniConsumoService,
        (service) => service.downloadTemplate('column', { idSede: 7001, From: from, To: to }),
        'previsioni/consumo/template/token',
        { idSede: 7001, From: '2026-03-01T00:00:00', To: '2026-03-31T23:59:59' },
        'previsioni/consumo/template/column/?token=a%2Bb%3D',
      ],
      [
        'a file that was sent',
        PrevisioniProduzioneService,
        (service) => service.downloadForecast(5),
        'authorization/auth-operation-token',
        { operationType: 'forecast-download', operationData: '5' },
        'previsioni/produzione/download/?token=a%2Bb%3D',
      ],
      [
        'the curves',
        PrevisioniConsumoService,
        (service) => service.downloadCurveExcel(curve),
        'previsioni/consumo/curve/HH/excel',
        { ...curve, from: '2026-03-01T00:00:00', to: '2026-03-31T23:59:59' },
        'previsioni/consumo/curve/HH/excel?token=a+b=',
      ],
    ],
  )('download %s with a token for one use', (_, type, start, tokenPath, body, filePath) => {
    start(TestBed.inject(type));
    const token = server.expectOne($api.raw`${tokenPath}`);
    // Dates are sent as local time without a zone, so 1 March stays 1 March wherever the test
    // runs.
    expect(token.request.body).toEqual(body);
    // The file is requested with the token from this answer, so the flush has to come before the
    // next expectation.
    token.flush({ access_token: 'a+b=' });
    server.expectOne($api.raw`${filePath}`);
  });

  it('are returned by point, or null if there are none', async () => {
    // firstValueFrom subscribes at once, which sends the request. Awaiting it here would block,
    // because the answer is only given further down.
    const answer = firstValueFrom(TestBed.inject(PrevisioniConsumoService).getCurve(curve));
    const call = server.expectOne(({ url }) => url === $api`previsioni/consumo/curve/HH`);
    // A list becomes one parameter for each value, so two sites give idSedi twice.
    expect(call.request.params.toString()).toBe(
      'from=2026-03-01T00:00:00&to=2026-03-31T23:59:59&idSedi=7001&idSedi=7002&idAnagrafica=1001',
    );
    // An empty object stands for no curves, and the service turns it into null.
    call.flush({});
    expect(await answer).toBeNull();
  });

  // The text is sent as a matrix of cells, heading included. "1.234,5" stays text and isn't
  // converted to a number. The last two arguments become idAnagrafica and idContatto.
  it('are sent as they were pasted', () => {
    const service = TestBed.inject(PrevisioniProduzioneService);
    service
      .uploadForecastText(7001, { forecastText: 'POD;Ora 1\n1;1.234,5', email: null }, 1001, 9)
      .subscribe();
    expect(server.expectOne($api.raw`previsioni/produzione/save-text`).request.body).toEqual({
      forecastMatrix: [
        ['POD', 'Ora 1'],
        ['1', '1.234,5'],
      ],
      email: null,
      idSede: 7001,
      idAnagrafica: 1001,
      idContatto: 9,
    });
  });

  // Both ways of sending, as text and as a file, make the stored answers be forgotten, whether the
  // server accepts the forecast or not.
  it.each([200, 400, 500])('make lists read again after the answer %i', async (status) => {
    const forget = vi.spyOn(TestBed.inject(AuthHttpService).apollo, 'forget');
    // The file upload gets its answer from this stub, while the text goes through the mock server.
    answerUploads(async () => new Response('', { status }));
    const service = TestBed.inject(PrevisioniConsumoService);
    const over = vi.fn();
    service
      .uploadForecastText(7001, { forecastText: '1', email: null }, 1001, 9)
      .subscribe({ error: () => {} });
    server.expectOne($api.raw`previsioni/consumo/save-text`).flush({}, { status, statusText: 'x' });
    // One call without arguments.
    expect(forget.mock.calls).toEqual([[]]);

    const queue = service.getFileUploader();
    queue.add([new File(['1'], 'a.xlsx')]);
    // The outcome depends on the status, so the same spy takes both success and failure, and the
    // test only waits for the end.
    service.uploadForecastFile(queue, {}).subscribe({ next: over, error: over });
    await vi.waitFor(() => expect(over).toHaveBeenCalled());
    expect(forget).toHaveBeenCalledTimes(2);
    vi.unstubAllGlobals();
  });

  // A first or offset of 0 is left out, as is an undefined id, which leaves an empty list. Ids of
  // customer records are sent as strings, and idSede is sent as idSedi. The id is added to the
  // sort order, so rows with the same pOD keep a fixed order.
  it.each<[Omit<PrevisioniQuery, 'properties'>, string]>([
    [
      { idAnagrafica: [1001], idTipoPrevisione: [3], first: 0, offset: 0 },
      'idAnagrafica: ["1001"],idTipoPrevisione: [3]',
    ],
    [{ idAnagrafica: [1001], idTipoPrevisione: [undefined] }, 'idAnagrafica: ["1001"],idTipoPrevisione: []'],
    [
      { idPrevisione: 5, idContattoUpload: [9, 8], idSede: [7001], first: 10, offset: 20, sort: 'pOD desc' },
      'idPrevisione: 5,idContattoUpload: [9,8],idSedi: [7001],first: 10,offset: 20,sort: "pOD desc, idprevisione"',
    ],
  ])('are asked for by %o', async (query, args) => {
    const ask = vi.spyOn(TestBed.inject(AuthHttpService), 'query').mockReturnValue(of({}));
    const service = TestBed.inject(PrevisioniConsumoService);
    await firstValueFrom(service.get({ ...query, properties: ['pOD', 'iDPrevisione'] }));
    // The properties are passed as pOD, iDPrevisione but appear here in sorted order.
    expect(ask.mock.lastCall?.[0]).toBe(`{ previsioni(${args}) { iDPrevisione pOD } }`);
  });

  // Only the last extension counts, in upper or lower case. "xlsx" without a point has none and is
  // refused.
  it.each([
    ['curve.XLSX', true],
    ['curve.xls', true],
    ['curve.xlsx.csv', false],
    ['xlsx', false],
  ])('accept the file %s: %s', (name, isTaken) => {
    const queue = TestBed.inject(PrevisioniConsumoService).getFileUploader();
    // The queue holds a single file. If the first is accepted, the second finds no room; if it is
    // refused, the second takes its place.
    queue.add([new File([], name), new File([], 'second.xlsx')]);
    expect(queue.files().map((file) => file.name)).toEqual([isTaken ? name : 'second.xlsx']);
  });
});
