/*
 * Checks AdesioneRepository against a mock HTTP server, from the request that goes out to the
 * value or error that comes back. The tests pass a call to `ask`, which subscribes and returns the
 * waiting request together with an outcome that stays empty until the test answers that request.
 * The first table covers addresses and bodies, the second what callers get after a broken
 * connection. The remaining tests show how the status or the body of an answer decides between
 * null, a success value and a failure.
 */
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { Observable } from 'rxjs';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { AdesioneRepository } from './adesione.repository';

/**
 * Takes the client as a parameter, because the tables are built before `beforeEach` has configured
 * the TestBed that provides it.
 */
type Ask = (client: AdesioneRepository) => Observable<unknown>;

const MAIN = 'http://localhost:4096/api/';
/**
 * Already holds the `v1/` with which the repository begins its `$tavrel` paths, so the expected
 * addresses below continue after it.
 */
const SECOND = 'http://localhost:9999/api/v1/';

describe('AdesioneRepository', () => {
  let server: HttpTestingController;

  beforeEach(() => {
    // The page query holds a `+`, which URLSearchParams reads as a space: `luce+gas` becomes `luce
    // gas`, and the campaign row expects it encoded again as `luce%20gas`.
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: [
        ...provideMockServer(),
        { provide: QorFlagMessage, useValue: { warning: () => {} } },
        { provide: PageLocation, useValue: { search: '?partner=7&token=luce+gas' } },
      ],
    });
    server = TestBed.inject(HttpTestingController);
  });

  // Subscribing is what sends the request, so it must come before `expectOne`. The outcome is
  // filled later, when the test answers, so read it only after a flush or an error. A property
  // that is still unset shows that no value, or no failure, has arrived.
  const ask = (call: Ask) => {
    const outcome: { answer?: unknown; failure?: unknown } = {};
    call(TestBed.inject(AdesioneRepository)).subscribe({
      next: (answer) => (outcome.answer = answer),
      error: (failure) => (outcome.failure = failure),
    });
    // The matcher accepts any request, so this throws unless exactly one is waiting. A request
    // that was found no longer counts as waiting, which lets a test call `ask` several times in a
    // row.
    return { outcome, request: server.expectOne(() => true) };
  };
  // The default body carries no details, so it stands for a plain refusal; tests add the fields
  // that the repository looks for.
  const refuse = (request: TestRequest, body: object = {}) =>
    request.flush(body, { status: 400, statusText: 'Refused' });

  // Each row gives the expected address, and the body unless it is null. A save with IdStage 0
  // adds no path segment, and 0 and false turn empty in its query, while 12 appears in both path
  // and query. In the transfer, null and the empty text drop out but `tipoVoltura` 0 stays. The
  // slashes in `1/../2` are escaped, so the id remains one path segment. Months count from 0 in
  // `new Date(1980, 0, 31)`, so this is 31 January, sent as local time without a zone.
  it.each<[string, Ask, string, unknown?]>([
    [
      'a first save without parameters',
      (client) => client.saveContratto({}, {}),
      `${SECOND}retailer/contratto`,
      {},
    ],
    [
      'a save before there is a stage',
      (client) => client.saveContratto({}, { IdStage: 0, ultimo: false, nota: 'a&b=c d' }),
      `${SECOND}retailer/contratto?IdStage=&ultimo=&nota=a%26b%3Dc%20d`,
      {},
    ],
    [
      'a later save',
      (client) => client.saveContratto({}, { IdStage: 12, token: 'T' }),
      `${SECOND}retailer/contratto/12?IdStage=12&token=T`,
      {},
    ],
    [
      'a stage',
      (client) => client.getStageAuth(7, { IdStage: null }),
      `${SECOND}retailer/idstage-generate/7?IdStage=`,
    ],
    [
      'a contract from a mailed link',
      (client) => client.getContratto('1/../2', 'a&b'),
      `${SECOND}retailer/contratto/1%2F..%2F2?token=a%26b`,
    ],
    [
      'an IBAN',
      (client) => client.getIbanIsValid('it60x0542811101000000123456'),
      `${SECOND}iban/check`,
      { iban: 'IT60X0542811101000000123456' },
    ],
    [
      'a user name before there is a stage',
      (client) => client.getUsernameExists('anna.serra', null),
      `${SECOND}sc-username-lock`,
      { username: 'anna.serra', srcId: -1, src: 'ZELK' },
    ],
    [
      'a tax code without the empty values',
      (client) => client.getCfiscIsValid({ codiceFiscale: 'C', nome: 'Anna', cognome: 'Serra', nazione: '' }),
      `${SECOND}codice-fiscale/check`,
      { codiceFiscale: 'C', nome: 'Anna', cognome: 'Serra' },
    ],
    [
      'a transfer, where 0 is a value',
      (client) => client.pdpIsVolturabile({ idProdotto: null, tipoVoltura: 0, codFiscale: '', pdp: 'IT001' }),
      `${SECOND}volture/pdp-is-volturabile?pdp=IT001&tipoVoltura=0`,
    ],
    [
      'a card with a birth date',
      (client) => client.checkCodiceTesseraDorv('D1', new Date(1980, 0, 31)),
      `${MAIN}codice-esterno/dorv?codiceTessera=D1&dataNascita=1980-01-31T00:00:00`,
    ],
    [
      'a card without a birth date',
      (client) => client.checkCodiceTesseraDorv('D1', null),
      `${MAIN}codice-esterno/dorv?codiceTessera=D1`,
    ],
    [
      'a campaign, with the offer of the page',
      (client) => client.trackQelmoEvent('Q', 12),
      `${MAIN}contracts/qelmo-tracking/?code=Q&idStage=12&token=luce%20gas`,
    ],
  ])('sends the call for %s', (_name, call, url, body = null) => {
    // `urlWithParams` includes the query, so the order and encoding of the parameters are compared
    // too.
    const { request } = ask(call).request;
    expect([request.urlWithParams, request.body]).toEqual([url, body]);
  });

  // The last column is the value that callers get instead of an answer. Undefined marks a call
  // that must fail; null can't mark it, because null is itself the fallback of several calls.
  it.each<[string, Ask, unknown]>([
    ['an offer', (client) => client.getByToken('T'), undefined],
    ['a contract', (client) => client.getContratto(1, 'T'), undefined],
    ['a save', (client) => client.saveContratto({}, {}), null],
    ['a stage', (client) => client.getStageAuth(1, {}), null],
    ['an import', (client) => client.importContratto(1, 'T'), null],
    ['a completion', (client) => client.completeStepAndImportContratto(1, 'T'), null],
    ['a step', (client) => client.changeStepContratto(1, 'T', '2'), null],
    ['a campaign', (client) => client.trackQelmoEvent('Q', 1), null],
    ['an address', (client) => client.getEmailIsValid('a@b.it'), undefined],
    ['a user name', (client) => client.getUsernameExists('anna', 1), undefined],
    ['a transfer', (client) => client.pdpIsVolturabile({}), undefined],
    ['prices', (client) => client.getPrezziProdotto(1), undefined],
    ['a supply point', (client) => client.getPpdExists('IT001', 1), undefined],
    ['the supply of a transfer', (client) => client.infoVolturato('IT001'), undefined],
    ['a card', (client) => client.checkCodiceTesseraDorv('D1'), undefined],
    ['validations', (client) => client.getValidationActions(1, 2), undefined],
    ['a recovery', (client) => client.getRecoveryActions(1, 2), undefined],
  ])('gives its fallback, or fails, when %s gets no answer', (_name, call, answer) => {
    const { outcome, request } = ask(call);
    // Simulates a broken connection, with no answer from the server. Offers and contracts
    // therefore fail here, although a 404 gives null for them.
    request.error(new ProgressEvent('error'));
    expect(outcome).toEqual(answer === undefined ? { failure: expect.anything() } : { answer });
  });

  // A missing or empty Token in the reply leaves the caller with `old`, the token it sent; only a
  // filled one replaces it.
  it.each([
    [{ IdStage: 1, Contratto: {} }, 'old'],
    [{ IdStage: 1, Token: '', Contratto: {} }, 'old'],
    [{ IdStage: 1, Token: 'new', Contratto: {} }, 'new'],
  ])('gives the loaded or saved contract %o the token "%s"', (reply, Token) => {
    for (const call of [
      (client) => client.getContratto(1, 'old'),
      (client) => client.saveContratto({}, { IdStage: 1, token: 'old' }),
    ] as Ask[]) {
      const { outcome, request } = ask(call);
      // The repository reads `Contratto` and `Token` from the reply, so both calls have to ask for
      // names with capital letters.
      expect(request.request.headers.get('X-Json-Case')).toBe('AllPascalCaseExceptDictionary');
      request.flush(reply);
      expect(outcome.answer).toEqual({ ...reply, Token });
    }
  });

  // `Contratto` decides: a reply that has a stage but no contract gives null, just like an empty
  // one.
  it.each([null, {}, { IdStage: 1, Contratto: null }])('finds no contract in the answer %o', (reply) => {
    const { outcome, request } = ask((client) => client.getContratto(1, 'T'));
    request.flush(reply);
    expect(outcome).toEqual({ answer: null });
  });

  // Null tells callers of this method that it failed, so an empty reply has to become some other
  // value.
  it('counts a completion as done when its answer is empty', () => {
    const { outcome, request } = ask((client) => client.completeStepAndImportContratto(1, 'T'));
    request.flush(null);
    expect(outcome.answer).not.toBeNull();
  });

  // A 404 means that there is no such offer or contract, which callers see as null. A 503 says
  // nothing about that, so it has to reach them as a failure.
  it.each([
    [404, { answer: null }],
    [503, { failure: expect.objectContaining({ status: 503 }) }],
  ])('answers the status %s for an offer or a contract with %o', (status, expected) => {
    for (const call of [
      (client) => client.getByToken('T'),
      (client) => client.getContratto(1, 'T'),
    ] as Ask[]) {
      const { outcome, request } = ask(call);
      request.flush(null, { status, statusText: 'x' });
      expect(outcome).toEqual(expected);
    }
  });

  // If this became null, the caller couldn't tell a finished contract from a save that merely
  // failed.
  it("throws the server's error when a contract is complete before its save", () => {
    const { outcome, request } = ask((client) => client.saveContratto({}, { IdStage: 12 }));
    refuse(request, { errors: { isCompleted: true } });
    expect(outcome.failure).toMatchObject({ error: { errors: { isCompleted: true } } });
  });

  // The body is null in each row, so the status alone decides. A 400 gives null, while 403 and 404
  // pass the error on with its status.
  it.each([
    [400, { answer: null }],
    [403, { failure: expect.objectContaining({ status: 403 }) }],
    [404, { failure: expect.objectContaining({ status: 404 }) }],
  ])('answers a save with the status %s with %o', (status, expected) => {
    const { outcome, request } = ask((client) => client.saveContratto({}, { IdStage: 12 }));
    request.flush(null, { status, statusText: 'x' });
    expect(outcome).toEqual(expected);
  });

  // The same refusal body that makes a save throw gives a success value here.
  it.each<Ask>([
    (client) => client.importContratto(1, 'T'),
    (client) => client.completeStepAndImportContratto(1, 'T'),
  ])('counts an import as done when the contract is complete already (%#)', (call) => {
    const { outcome, request } = ask(call);
    refuse(request, { errors: { isCompleted: true } });
    expect(outcome.answer).toEqual({ esito: true });
  });

  // Either spelling is accepted, and a reply with neither gives false, not undefined.
  it.each([
    [{ esito: true }, true],
    [{ Esito: true }, true],
    [{ Esito: false }, false],
    [{}, false],
  ])('reads the answer %o to an import as %s', (reply, esito) => {
    const { outcome, request } = ask((client) => client.importContratto(1, 'T'));
    request.flush(reply);
    expect(outcome.answer).toEqual({ esito });
  });

  // Each missing part becomes an empty object, so callers can read both without a null check.
  it.each([null, {}, { toContinue: null, toComplete: null }])(
    'requires nothing more from the customer when the answer is %o',
    (reply) => {
      const validations = ask((client) => client.getValidationActions(1, 2));
      validations.request.flush(reply);
      expect(validations.outcome.answer).toEqual({ toContinue: {}, toComplete: {} });
    },
  );

  it('offers no email when the answer about a recovery is empty', () => {
    const { outcome, request } = ask((client) => client.getRecoveryActions(1, 2));
    request.flush(null);
    expect(outcome.answer).toEqual({ sendEmail: false });
  });

  // The presence of `isDuplicate` picks the text, not its value: the second row sends false and
  // still expects the text about a duplicate. The failure is the plain string, not an
  // HttpErrorResponse.
  it.each<[Ask, object, string]>([
    [(client) => client.createAdminConfiguration({}), {}, 'Creazione non riuscita.'],
    [
      (client) => client.updateAdminConfiguration({ idAdesione: 7 }),
      { isDuplicate: false },
      'Salvataggio non possibile: Esiste già una associazione valida nello stesso periodo con lo stesso token.',
    ],
  ])('gives a text for the screen when the server refuses to save an offer (%#)', (call, body, text) => {
    const { outcome, request } = ask(call);
    refuse(request, body);
    expect(outcome.failure).toBe(text);
  });
});
