import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { $api } from '@vesk-common-root/api';
import { DownloadCenterService } from './download-center.service';

describe('the download centre', () => {
  let server: HttpTestingController;
  let service: DownloadCenterService;

  beforeEach(() => {
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: [...provideMockServer()],
    });
    server = TestBed.inject(HttpTestingController);
    service = TestBed.inject(DownloadCenterService);
  });

  it('reads dates in local time, and finds nothing without a customer record or a visibility', async () => {
    const query = { idAnagrafica: [1001], visibility: 'PUBLIC', categories: ['16'] };
    expect(await firstValueFrom(service.findFiles({ ...query, idAnagrafica: [] }))).toEqual([]);
    expect(await firstValueFrom(service.findAll([1001], []))).toEqual([]);

    const found = firstValueFrom(service.findFiles(query));
    const call = server.expectOne($api`download-center/files`);
    call.flush([{ idDownl: 1, fileDateTime: '2024-03-05T23:30:00.123+01:00' }, { idDownl: 2 }]);
    expect(call.request.body).toEqual(query);
    expect(await found).toEqual([
      { idDownl: 1, fileDateTime: new Date(2024, 2, 5, 23, 30) },
      { idDownl: 2, fileDateTime: undefined },
    ]);
  });

  it('joins the documents of several visibilities in the order of these, and fails when one search fails', async () => {
    const search = () => {
      const found = firstValueFrom(service.findAll([1001], ['PUBLIC', 'SEGMENT'], [16]));
      return { found, calls: server.match($api`download-center/files`) };
    };
    const { found, calls } = search();
    expect(calls.map(({ request }) => request.body)).toEqual([
      { idAnagrafica: [1001], visibility: 'PUBLIC', categories: ['16'] },
      { idAnagrafica: [1001], visibility: 'SEGMENT', categories: ['16'] },
    ]);
    calls[1].flush([{ idDownl: 3 }, { idDownl: 1 }]);
    calls[0].flush([{ idDownl: 1 }]);
    expect((await found).map(({ idDownl }) => idDownl)).toEqual([1, 3, 1]);

    const refused = search();
    refused.calls[0].flush([{ idDownl: 1 }]);
    refused.calls[1].flush(null, { status: 403, statusText: 'x' });
    await expect(refused.found).rejects.toMatchObject({ status: 403 });
  });

  it.each<[string, () => unknown, string, unknown, string]>([
    [
      'one document',
      () => service.downloadFile({ idAnagrafica: 1001, fileToken: 'a+b/c=' }),
      '?operationType=download-center-file&operationData=a%2Bb%2Fc%3D',
      null,
      'download',
    ],
    [
      'several documents',
      () => service.downloadBulkFiles({ idAnagrafica: 1001, fileTokens: ['a+', 'b/', 'c='] }),
      '',
      { operationType: 'download-center-file', operationData: 'a+,b/,c=' },
      'download-bulk',
    ],
  ])('downloads %s with a token for one use', (_what, start, query, body, path) => {
    start();
    const token = server.expectOne($api.raw`authorization/auth-operation-token${query}`);
    expect(token.request.body).toEqual(body);
    token.flush({ access_token: 'once' });
    server.expectOne($api.raw`download-center/${path}?idAnagrafica=1001&permissionToken=once`);
  });
});
