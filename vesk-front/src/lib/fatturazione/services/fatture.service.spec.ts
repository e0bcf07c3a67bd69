/*
 * Exercises the invoice service, and the movements service beside it, at two depths. The query
 * tests replace AuthHttpService with one mocked `query` and compare the GraphQL text that reaches
 * it or the rows that come out. The call tests inspect requests at Angular's testing controller
 * instead. Between them, the payment tests pass an outcome from a substituted page address into
 * the real payment store. A payment must be stored before its outcome is checked, and a call must
 * be subscribed to before its request can be expected.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store, StoreModule } from '@ngrx/store';
import { Observable, firstValueFrom, of } from 'rxjs';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { StateStoreModule } from '@dalo/store/store-class';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { FK_PaymentFeature } from '../../front-store-state';
import { storeBegunPayment } from '../models/begun-payment';
import { FattureQuery } from '../models/fatture-query';
import { PaymentType } from '../models/payment-type';
import { PaymentStore } from '../store/payment/payment.store';
import { FattureService } from './fatture.service';
import { MovimentiQuery, MovimentiService } from './movimenti.service';

/**
 * Fields that each expected invoice query starts with. The texts are compared exactly, so their
 * order and the single spaces matter.
 */
const DEFAULTS = 'idfattura statoPagamento pagamentoOnlineAbilitato cardToken creditCard cardStatusMask';

describe('invoice queries', () => {
  const query = vi.fn();
  const service = () => TestBed.inject(FattureService);
  // The same rows stand under both names, so the mapping function of either service finds its own.
  // That function sees the original rows, while the code after the query gets a clone, as writable
  // as a fresh answer.
  const answer = (...rows: object[]) =>
    query.mockImplementation((_text, _variables, mapFn) =>
      of(structuredClone(mapFn({ fatture: rows, movimenti: rows }))),
    );

  beforeEach(() => {
    query.mockReset();
    // Without rows, a query emits an empty list unless a test sets its own answer.
    answer();
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: [...provideMockServer(), { provide: AuthHttpService, useValue: { query } }],
    });
  });

  // Each row holds the filters, the arguments expected after the customer ids, and the extra
  // fields. An empty sort sends nothing, while "dataEmissione desc" gets "idfattura" appended,
  // which gives rows of the same date a fixed order across pages. 23:59 on 31 December still gives
  // "2024-12-31", so the time is dropped. Computed properties are replaced by their sources:
  // "competenza" asks for compDal and compAl, "rateizzazione" for rate. "idfattura" is not
  // repeated, because it is a default field.
  it.each<[FattureQuery, string, string]>([
    [{ first: 100, offset: 0, sort: '' }, 'first: 100', ''],
    [
      {
        stickerBitmask: {},
        statiPagamento: ['Non "pagata"'],
        causaliMovimento: [3, 4],
        first: 100,
        offset: 100,
        sort: 'dataEmissione desc',
        idSedi: [42],
        dataCompetenzaDal: new Date(2024, 0, 1),
        dataEmissioneAl: new Date(2024, 11, 31, 23, 59),
      },
      String.raw`bitMask: "0|0",statoPagamento: ["Non \"pagata\""],idCausaliMovimenti: [3,4],first: 100,offset: 100,sort: "dataEmissione desc, idfattura",idSedi: [42],compDal: "2024-01-01",dataEmissioneAl: "2024-12-31"`,
      '',
    ],
    [
      { properties: ['competenza', 'rateizzazione', 'idfattura', 'importo'], first: 1 },
      'first: 1',
      ' importo compDal compAl rate',
    ],
  ])('contain only the filters that are set: %o', async (values, args, fields) => {
    await firstValueFrom(service().get({ idAnagrafiche: [1, 2], ...values }));
    expect(query.mock.lastCall?.[0]).toBe(
      `{ fatture(idanagrafica: ["1","2"],${args}) { ${DEFAULTS}${fields} } }`,
    );
  });

  it('are not sent without a customer record or with an invalid id', async () => {
    // Pasted into a query, this text would close the argument list and add a selection. The cast
    // gets it past the compiler, so the check at run time is what is tested.
    const text = '1) { x }' as unknown as number;
    const movements = (values: Partial<MovimentiQuery>) =>
      firstValueFrom(TestBed.inject(MovimentiService).getMovimentiFattura({ properties: [], ...values }));
    expect(await firstValueFrom(service().get({ idAnagrafiche: [] }))).toEqual([]);
    expect(await movements({ idFatture: [] })).toEqual([]);
    // The ids are checked inside `defer`, so the exception arrives as an error of the observable
    // and the promise rejects. Thrown directly by the call, it would end the test before `rejects`
    // could see it.
    await expect(firstValueFrom(service().get({ idAnagrafiche: [1], idSedi: [text] }))).rejects.toThrow();
    await expect(firstValueFrom(service().getDettaglio(text))).rejects.toThrow();
    await expect(movements({ idFattura: text })).rejects.toThrow();
    expect(query).not.toHaveBeenCalled();
  });

  it('add computed properties, and do not change cached rows', async () => {
    // A write to a frozen row throws in a module, so mapping code that changed the cached row
    // would fail here.
    const row = Object.freeze({ idfattura: 1, rate: 1, compAl: '2021-03-31T00:00:00+02:00' });
    answer(row, { ...row, rate: 2, idanagraficaNavigation: { ragSoc: 'ACME' } });
    const properties = ['competenza', 'rateizzazione', 'idanagraficaNavigation.ragSoc'];
    const rows = await firstValueFrom(service().get({ idAnagrafiche: [1], properties }));
    // A rate of 1 reads "Sì" and 2 reads "No". The dotted path becomes one flat key, which is null
    // when the row lacks the nested object.
    expect(rows).toMatchObject([
      { competenza: 'MAR 2021', rateizzazione: 'Sì', 'idanagraficaNavigation.ragSoc': null },
      { competenza: 'MAR 2021', rateizzazione: 'No', 'idanagraficaNavigation.ragSoc': 'ACME' },
    ]);
  });

  it('read one invoice without the cache, and find nothing for an unknown id', async () => {
    answer({ idfattura: 5 });
    expect(await firstValueFrom(service().getDettaglio(5, ['importo'], true))).toMatchObject({
      idfattura: 5,
      rateizzazione: 'No',
    });
    // The `true` passed above must arrive as the "no-cache" policy in the last argument.
    expect(query.mock.lastCall).toEqual([
      `{ fatture(idfattura: 5) { ${DEFAULTS} importo } }`,
      null,
      expect.any(Function),
      { fetchPolicy: 'no-cache' },
    ]);
    // With an empty list, destructuring the first row gives undefined, and the default for
    // "rateizzazione" must not turn that into an object.
    answer();
    expect(await firstValueFrom(service().getDettaglio(6))).toBeUndefined();
  });

  it('ask for the movements of several invoices', async () => {
    const values = { idFattura: 5, idFatture: [5, 7], idCausali: [3], properties: ['causale', 'iDFattura'] };
    await firstValueFrom(TestBed.inject(MovimentiService).getMovimentiFattura(values));
    // The single id goes before the list and duplicates stay, hence 5,5,7. "iDFattura" is asked
    // for once, although it is both a fixed field and a requested one.
    expect(query.mock.lastCall?.[0]).toBe(
      '{ movimenti(idFattura: [5,5,7],idCausale: [3]) { iDFattura iDMovimento causale } }',
    );
  });
});

describe('the outcome of a payment in the address', () => {
  const HOUR = 60 * 60_000;

  it.each([
    ['is shown once, even if several widgets read it', -23 * HOUR, 1],
    ['is not shown when the last payment began more than a day ago', -25 * HOUR, 0],
  ])('%s', (_, begun, times) => {
    // Only `Date` is faked, so the payment is stored as begun 23 or 25 hours ago. The real clock
    // is back before the service judges its age.
    vi.useFakeTimers({ now: Date.now() + begun, toFake: ['Date'] });
    storeBegunPayment(5);
    vi.useRealTimers();
    const clean = vi.fn();
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}),
        StateStoreModule.forFeature(FK_PaymentFeature, PaymentStore),
        JwtModule.forRoot(),
      ],
      providers: [
        ...provideMockServer(),
        { provide: PageLocation, useValue: { search: '?esitoPagamento=1&codTrans=T1', hash: '' } },
        { provide: AddressCleaner, useValue: { clean } },
      ],
    });
    const service = TestBed.inject(FattureService);
    // The spy still passes actions on. The store must receive the first one, because the second
    // check recognises the outcome by the `rawData` kept there.
    const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
    service.checkPaymentResults();
    service.checkPaymentResults();
    expect(dispatch).toHaveBeenCalledTimes(times);
    expect(service.justPaid()).toEqual(times ? [5] : []);
    // In the expired case both checks ask for cleaning, so the test compares whether it happened
    // and not how often.
    expect(clean.mock.calls.length > 0).toBe(!times);
  });
});

describe('invoice calls', () => {
  let server: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: provideMockServer(),
    });
    server = TestBed.inject(HttpTestingController);
  });

  const page = window.location.href.split('#')[0];

  // Each row holds a name, the call, the end of the address and the body, which is null for a GET.
  // `toEqual` treats an undefined `RawData` like a missing one. A missing `idReclamo` leaves the
  // address, and a list repeats its name: [1, 2] gives two parameters, [] gives none.
  it.each<[string, (service: FattureService) => Observable<unknown>, string, object | null]>([
    [
      'a checkout',
      (service) => service.getCheckoutRedirect(5, 'app://localhost/18?idfattura=5', PaymentType.OneOff, null),
      'payment/invoice-checkout',
      {
        InvoiceId: 5,
        SuccessUrl: 'app://localhost/18?idfattura=5&esitoPagamento=1',
        FailureUrl: 'app://localhost/18?idfattura=5&esitoPagamento=0',
        paymentType: 0,
        cardToken: null,
      },
    ],
    [
      'a checkout with a relative return address',
      (service) => service.getCheckoutRedirect(5, '/bollette?anno=2026', PaymentType.OneOff, null),
      'payment/invoice-checkout',
      expect.objectContaining({
        SuccessUrl: `${window.location.origin}/bollette?anno=2026&esitoPagamento=1`,
        FailureUrl: `${window.location.origin}/bollette?anno=2026&esitoPagamento=0`,
      }),
    ],
    [
      'the registration of a card',
      (service) => service.registerCreditCard(),
      'payment/register-credit-card',
      {
        SuccessUrl: expect.stringMatching(/[?&]esitoPagamento=1$/),
        FailureUrl: `${page}${page.includes('?') ? '&' : '?'}esitoPagamento=0`,
      },
    ],
    [
      'the report of an outcome',
      (service) => service.saveCheckoutClientResult('T1', true, null),
      'payment/checkout-client-result',
      { TransactionCode: 'T1', IsPaid: true, RawData: undefined },
    ],
    [
      'a token for several invoices',
      (service) => service.createPermissionTokenBulk([11, 12, 13]),
      'authorization/auth-operation-token',
      { operationType: 'downloadfattura', operationData: '11,12,13' },
    ],
    [
      'invoices for a request',
      (service) => service.getReclamoFattura(7, 3, []),
      'anagrafica/7/reclamo-fattura?statoPagamento=3&idAnagrafica=7',
      null,
    ],
    [
      'invoices of some kinds for a request',
      (service) => service.getReclamoFattura(7, 3, [1, 2], 9),
      'anagrafica/7/reclamo-fattura?statoPagamento=3&idAnagrafica=7&idReclamo=9&idTipiDocumento=1&idTipiDocumento=2',
      null,
    ],
  ])('send the request for %s', (_what, call, path, body) => {
    const asked = call(TestBed.inject(FattureService)).subscribe();
    const { request } = server.expectOne(({ urlWithParams }) => urlWithParams.endsWith(`/api/${path}`));
    expect(request.body).toEqual(body);
    // The request is never answered, so this cancels it.
    asked.unsubscribe();
  });

  it('do not change the data that the server sends for the gateway', () => {
    // These values look like a number and dates, which a client that converts replies would alter.
    // The gateway's fields must arrive exactly as sent.
    const postData = {
      importo: '1234.50',
      scadenza: '2026-03-05T00:00:00',
      ora: '2026-03-05T10:15:00+01:00',
    };
    const replies: unknown[] = [];
    const service = TestBed.inject(FattureService);
    service.getCheckoutRedirect(5, null, PaymentType.OneOff, null).subscribe((reply) => replies.push(reply));
    service.registerCreditCard().subscribe((reply) => replies.push(reply));
    // Both calls are pending at this point and get the same reply.
    server.match(() => true).forEach((request) => request.flush({ data: { postData } }));
    expect(replies).toEqual([{ data: { postData } }, { data: { postData } }]);
  });

  it('put the one-time token into the address of the document', async () => {
    // The promise is awaited only after the token request is answered. Awaiting it here would
    // block the test, because the address depends on that answer.
    const address = firstValueFrom(TestBed.inject(FattureService).getDownloadFatturaPath(5, true));
    server
      .expectOne(({ urlWithParams }) =>
        urlWithParams.endsWith('operationType=downloadfattura&operationData=5'),
      )
      .flush({ access_token: 'once' });
    expect(await address).toMatch(/\/api\/fattura\/pdf\?permissionToken=once&dettaglio=true$/);
  });
});
