import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { EffectsModule } from '@ngrx/effects';
import { Store, StoreModule } from '@ngrx/store';
import { Subject } from 'rxjs';
import { StateStoreModule } from '@dalo/store/store-class';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { FileDownloadFailed } from '@vesk-common/downloads/download-file.actions';
import { $api } from '@vesk-common-root/api';
import { ConfigEffects } from '../store/config.effects';
import { getConfig } from '../store/config.selectors';
import { ConfigStore, STORE_CONFIG } from '../store/config.store';
import { ConfigGuard } from './config.guard';

describe('the server configuration', () => {
  const dialog = { open: vi.fn() };
  let server: HttpTestingController;
  let answers: boolean[];

  const navigate = () =>
    TestBed.inject(ConfigGuard)
      .canActivate()
      .subscribe((answer) => answers.push(answer));
  const request = () => server.expectOne($api`config`);
  const slice = () => TestBed.inject(Store).selectSignal(getConfig)();

  beforeEach(() => {
    answers = [];
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}),
        StateStoreModule.forFeature(STORE_CONFIG, ConfigStore),
        EffectsModule.forRoot([ConfigEffects]),
      ],
      providers: [...provideMockServer(), { provide: MatDialog, useValue: dialog }],
    });
    server = TestBed.inject(HttpTestingController);
  });

  it('is loaded once, and again only after a failure', () => {
    navigate();
    request().flush(null, { status: 500, statusText: 'Fault' });
    expect(slice()).toEqual({ loading: false, loaded: false, errors: { unhandledError: true } });

    navigate();
    request().flush({ data: { zelNotificationPageSize: 20 } });
    navigate();
    server.verify();
    expect(answers).toEqual([false, true, true]);
    expect(slice()).toEqual({ loading: false, loaded: true, config: { zelNotificationPageSize: 20 } });
  });

  it.each([{}, { data: null }, { data: [] }, null])('counts as not loaded after the reply %j', (reply) => {
    navigate();
    request().flush(reply);
    expect(answers).toEqual([false]);
  });

  it('has an effect that opens one dialog when several downloads fail', async () => {
    const closed = new Subject<void>();
    dialog.open.mockReturnValue({ afterClosed: () => closed });
    const failTwice = async (dialogs: number) => {
      TestBed.inject(Store).dispatch(new FileDownloadFailed());
      TestBed.inject(Store).dispatch(new FileDownloadFailed());
      await vi.waitFor(() => expect(dialog.open).toHaveBeenCalled());
      await new Promise((done) => setTimeout(done));
      expect(dialog.open).toHaveBeenCalledTimes(dialogs);
    };
    await failTwice(1);
    closed.next();
    await new Promise((done) => setTimeout(done));
    await failTwice(2);
  });
});
