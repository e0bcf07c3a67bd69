import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ScannedActionsSubject, StoreModule } from '@ngrx/store';
import { Observable, Subject } from 'rxjs';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { ofAction } from '@dalo/store/store-class';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { FileDownloadFailed } from './download-file.actions';
import { DownloadEnd } from './download-file-base.service';
import { DownloadFileService } from './download-file.service';
import { getFileExtensionsAllowedFilter } from '../uploader/upload-file-extensions-filter';

describe('downloads', () => {
  const TOKEN_URL = 'https://server/api/excel';
  const FILE_URL = `${TOKEN_URL}?token=once`;
  const refused = { status: 404, statusText: 'Not found' };

  let server: HttpTestingController;
  let phone: {
    available: boolean;
    pageLoaded$: Subject<void>;
    browserClosed$: Subject<void>;
    openBrowser: ReturnType<typeof vi.fn>;
  };
  let failures: number;
  let saved: string[];

  const outcomeOf = (ended: Observable<DownloadEnd>) => {
    const outcome: unknown[] = [];
    ended.subscribe({ next: (value) => outcome.push(value), complete: () => outcome.push('end') });
    return outcome;
  };
  const start = (errorLambda?: () => void) =>
    outcomeOf(
      TestBed.inject(DownloadFileService).downloadFile(TOKEN_URL, { idIndice: '12' }, undefined, errorLambda),
    );
  const giveToken = () =>
    server.expectOne({ method: 'POST', url: TOKEN_URL }).flush({ access_token: 'once' });

  beforeEach(() => {
    phone = {
      available: false,
      pageLoaded$: new Subject(),
      browserClosed$: new Subject(),
      openBrowser: vi.fn(() => Promise.resolve()),
    };
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: [...provideMockServer(true), { provide: PhoneShell, useValue: phone }],
    });
    server = TestBed.inject(HttpTestingController);
    [failures, saved] = [0, []];
    TestBed.inject(ScannedActionsSubject)
      .pipe(ofAction(FileDownloadFailed))
      .subscribe(() => failures++);
    URL.createObjectURL = vi.fn(() => 'blob:file');
    URL.revokeObjectURL = vi.fn();
    vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
      saved.push(this.download);
    });
  });

  afterEach(() => vi.restoreAllMocks());

  it.each([
    ['attachment; filename="Bolletta marzo.pdf"', 'Bolletta marzo.pdf'],
    ['attachment; FileName=letture.xlsx; size=12', 'letture.xlsx'],
    ['attachment', 'untitled'],
    [null, 'untitled'],
  ])('are saved in a browser under the name in %s', (disposition, name) => {
    const outcome = start();
    giveToken();
    const headers = disposition ? { 'content-disposition': disposition } : undefined;
    server.expectOne(FILE_URL).flush(new Blob(['x']), { headers });
    expect([saved, outcome, failures]).toEqual([[name], ['delivered', 'end'], 0]);
  });

  it('show the file after a tap in a browser on iOS, but end before it', () => {
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Mozilla/5.0 (iPhone; CPU iPhone OS 18_1)');
    const opened = { location: { href: '' } };
    vi.spyOn(window, 'open').mockReturnValue(opened as Window);
    window.iosViewFile = vi.fn();
    const outcome = start();
    giveToken();
    server.expectOne(FILE_URL).flush(new Blob(['x']));
    expect([outcome, opened.location.href]).toEqual([['delivered', 'end'], '']);

    vi.mocked(window.iosViewFile).mock.lastCall?.[0]();
    expect([saved, opened.location.href]).toEqual([[], 'blob:file']);
  });

  it('end when they fail, and tell the customer', () => {
    const outcomes = [start(), start(), start()];
    const [first, second, third] = server.match(TOKEN_URL);
    first.flush({}, refused);
    second.flush({ access_token: 'once' });
    server.expectOne(FILE_URL).flush(new Blob(), refused);
    third.flush({ access_token: 'once' });
    server.expectOne(FILE_URL).flush(new Blob(['<html>'], { type: 'text/html' }));
    expect([outcomes, failures, saved]).toEqual([
      [
        ['failed', 'end'],
        ['failed', 'end'],
        ['failed', 'end'],
      ],
      3,
      [],
    ]);
  });

  it('fail after a minute without an answer', () => {
    vi.useFakeTimers();
    const outcome = start();
    giveToken();
    vi.advanceTimersByTime(59_999);
    expect(outcome).toEqual([]);
    vi.advanceTimersByTime(1);
    expect([outcome, failures]).toEqual([['failed', 'end'], 1]);
    vi.useRealTimers();
  });

  it('call `errorLambda` after a failure, and tell the customer nothing', () => {
    const told = vi.fn();
    const outcome = start(told);
    server.expectOne(TOKEN_URL).flush({}, refused);
    expect([outcome, failures, told.mock.calls.length]).toEqual([[], 0, 1]);
  });

  it("open in the phone's browser, and end when the page has loaded or the customer has closed it", async () => {
    phone.available = true;
    for (const [event, reason] of [
      [phone.pageLoaded$, 'delivered'],
      [phone.browserClosed$, 'closed'],
    ] as const) {
      const outcome = start();
      giveToken();
      server.expectNone(FILE_URL);
      expect(phone.openBrowser).toHaveBeenLastCalledWith(FILE_URL);
      await Promise.resolve();
      expect(outcome).toEqual([]);
      event.next();
      expect(outcome).toEqual([reason, 'end']);
    }
  });

  it("call `errorLambda` and emit nothing when the phone's browser can't open", async () => {
    phone.available = true;
    phone.openBrowser.mockRejectedValue(new Error('No browser'));
    const told = vi.fn();
    const outcome = start(told);
    giveToken();
    await vi.waitFor(() => expect(told).toHaveBeenCalledOnce());
    phone.pageLoaded$.next();
    expect(outcome).toEqual([]);
  });
});

it('uploads are accepted by the last extension of their name, in any letter case', () => {
  const { fn } = getFileExtensionsAllowedFilter(['xls', 'xlsx']);
  const names = ['a.XLS', '.xlsx', 'a.xls.pdf', 'xls', undefined];
  expect(names.filter((name) => fn({ name }))).toEqual(['a.XLS', '.xlsx']);
});
