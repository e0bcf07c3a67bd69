/*
 * Checks the requests that the lookup and notification services make, against a mock server. Tests
 * subscribe to a method, take the pending request from `HttpTestingController`, and compare its
 * URL or body, or answer it and compare what the subscriber gets. The empty store and the JWT
 * module are there for the services' dependencies. `beforeEach` configures the module before it
 * injects the controller, because the first injection fixes the configuration.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { Observable } from 'rxjs';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { NotificheService } from '@vesk-common/notifiche';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { $api } from '@vesk-common-root/api';
import { DocumentiService } from '../../for-other-programs/documenti.service';
import { LookupService } from './lookup.service';

describe('the option lists and notifications', () => {
  let server: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: [...provideMockServer()],
    });
    server = TestBed.inject(HttpTestingController);
  });

  // Each row pairs an expected path with the call that must produce it. The two rows for
  // `getFornitori` show that an undefined flag adds no query, while `false` is sent.
  it.each<[string, (lookups: LookupService, notifiche: NotificheService) => Observable<unknown>]>([
    [
      'lookup/frazioni/mi?localita=cernusco%20sul%20naviglio',
      (l) => l.getFrazioni('MI', 'Cernusco sul Naviglio'),
    ],
    ['lookup/comuni/re', (l) => l.getComuni('RE')],
    ['lookup/fornitori', (l) => l.getFornitori()],
    ['lookup/fornitori?attivi=false', (l) => l.getFornitori(false)],
    ['lookup/dati-catastali-lookup?lookupgroup=0', (l) => l.getDatiCatatastaliLookup(0)],
    ['notifiche/list/?limit=10', (_, n) => n.getNotificheWeb()],
    ['notifiche/list/?limit=20', (_, n) => n.getNotificheWeb(0, 20)],
    ['notifiche/list/345/?limit=20', (_, n) => n.getNotificheWeb(345, 20)],
  ])('are read from %s', (path, call) => {
    call(TestBed.inject(LookupService), TestBed.inject(NotificheService)).subscribe();
    // `match` also removes the requests from the pending list. Without a request, the
    // destructuring throws and the test fails.
    const [{ request }] = server.match(() => true);
    expect(request.urlWithParams).toBe($api.raw`${path}`);
  });

  it('have provinces sorted by character codes', () => {
    const sorted: string[] = [];
    TestBed.inject(LookupService)
      .getProvinces()
      .subscribe((provinces) => sorted.push(...provinces.map(({ description }) => description)));
    // The codes of the first letters are A 65, M 77, T 84, a 97 and È 200, which gives the
    // expected order.
    const names = ['Torino', 'asti', 'Alba', 'Èze', 'Milano'];
    server.expectOne($api`lookup/provinces`).flush(names.map((description, id) => ({ id, description })));
    expect(sorted).toEqual(['Alba', 'Milano', 'Torino', 'asti', 'Èze']);
  });

  it('have no hamlets without a town, and the server is not called', () => {
    const answers: unknown[] = [];
    TestBed.inject(LookupService)
      .getFrazioni('MI', '')
      .subscribe((hamlets) => answers.push(hamlets));
    // `of([])` answers synchronously, so the list has already arrived here, and `verify` would
    // throw if a request were pending.
    server.verify();
    expect(answers).toEqual([[]]);
  });

  it('know a document type by its storage and direction', () => {
    const typeOf = (storageType: string, isUpload?: boolean) =>
      TestBed.inject(DocumentiService).getTipoDocumento({ documentDefinition: { storageType, isUpload } });
    // Without the upload flag, the same storage gives null and not the download type.
    expect([typeOf('FileSystem', true), typeOf('FileSystem')]).toEqual(['FS_UPLOAD', null]);
  });

  it('send flags as booleans and ids as numbers', () => {
    const notifiche = TestBed.inject(NotificheService);
    notifiche.updateNotificheWebReadStatus('125', true).subscribe();
    // Freezing makes the test throw if the service writes `forza` into the caller's object instead
    // of a copy.
    const preference = Object.freeze({ idNotificaCategoria: 1, idCanaliNotifica: 2 });
    notifiche.updatePreferenzeNotificheDefault([preference]).subscribe();
    // The bodies come in the order of the calls: the text '125' has become a number, and the
    // missing `forza` is sent as false.
    expect(server.match(() => true).map(({ request }) => request.body)).toEqual([
      { idNotificaMessage: 125, isRead: true },
      [{ ...preference, forza: false }],
    ]);
  });
});
