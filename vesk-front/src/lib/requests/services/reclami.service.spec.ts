/*
 * Checks what the service hands to the HTTP layer and what it makes of the answers, with mocks in
 * place of the server and of the field definitions. The tests share the mocks, so these are reset
 * before each test, which then sets the answers it needs before it calls the service. Query texts
 * and addresses are compared in full or by their decoded parameters, and saves by the body that
 * reached `put`.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TicketSaveBody } from '@vesk-common/ticketing/models/reclamo';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { ReclamiService, TicketListFilters } from './reclami.service';

const http = { query: vi.fn(), get: vi.fn(), put: vi.fn(), delete: vi.fn() };
const forget = vi.fn();
const definitions = [
  { name: 'DataGuasto', dataType: 'datetime' },
  { name: 'Scadenza', dataType: 'Date' },
  { name: 'Aggiornata', dataType: 'smalldatetime' },
];

const service = () => {
  // The spread copies the same mock functions into the provided object, so answers set on `http`
  // later still reach the service.
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthHttpService, useValue: { ...http, apollo: { forget } } },
      { provide: MotiviReclamoService, useValue: { getFieldDefinitions: () => definitions } },
    ],
  });
  return TestBed.inject(ReclamiService);
};

beforeEach(() => [...Object.values(http), forget].forEach((call) => call.mockReset()));

const list: TicketListFilters = { idAnagrafiche: [1001], properties: ['idreclamo', 'datpmo'] };

// Empty filters leave no argument behind: `canaliIn: []` and `offset: 0` are missing from the
// second query. In the first, `idreclamo` is added to the sort, which settles the order of rows
// with equal dates.
it.each<[string, Partial<TicketListFilters>, string]>([
  [
    'the newest first',
    { sort: 'datpmo desc' },
    '{ tickets(idanagrafica: ["1001"], applicationID: "Halvio", sort: "datpmo desc, idreclamo") { idreclamo applicationID isUpdatable datpmo } }',
  ],
  [
    'a page of some',
    { idAnagrafiche: [1, 2], properties: [], statiIn: [10], canaliIn: [], first: 5, offset: 0 },
    '{ tickets(idanagrafica: ["1","2"], applicationID: "Halvio", idstatoReclamo: [10], first: 5) { idreclamo applicationID isUpdatable } }',
  ],
])('lists requests: %s', (_, filters, query) => {
  http.query.mockReturnValue(of([]));
  service().getGQL({ ...list, ...filters });
  expect(http.query.mock.calls[0][0]).toBe(query);
});

it('a list without customer records is empty, and each row has its company under the path of the column', async () => {
  const reclami = service();
  expect(await firstValueFrom(reclami.getGQL({ ...list, idAnagrafiche: [] }))).toEqual([]);
  expect(http.query).not.toHaveBeenCalled();

  // The third argument is the service's own reader, so running it here on a made-up answer tests
  // the step that copies the company to its dotted key.
  http.query.mockImplementation((_query, _variables, read) =>
    of(read({ tickets: [{ idreclamo: 1, idanagraficaNavigation: { ragSoc: 'Bellincioni' } }] })),
  );
  const company = 'idanagraficaNavigation.ragSoc';
  const [row] = await firstValueFrom(reclami.getGQL({ ...list, properties: [company] }));
  expect(row[company]).toBe('Bellincioni');
});

it('addresses of uploads and downloads name the document and its request', () => {
  const reclami = service();
  const query = (url: string) => Object.fromEntries(new URL(url).searchParams);
  expect(query(reclami.getUploadUrl(5, 100))).toEqual({
    idMotiviReclamoDocumenti: '5',
    idReclamo: '100',
    documentDefinitionLogId: '',
  });
  // `JSON.stringify` drops the undefined log id but keeps the null request id, whereas the upload
  // address writes a missing log id as an empty text.
  const operation = query(reclami.getDownloadTokenUrl(5, null));
  expect(operation).toEqual({
    operationType: 'ticket-document-download',
    operationData: '{"idMotiviReclamoDocumenti":5,"idReclamo":null}',
  });
});

it.each([{}, { data: null }])('an answer without a record is a failure: %o', async (answer) => {
  const reclami = service();
  http.get.mockReturnValue(of(answer));
  http.put.mockReturnValue(of(answer));
  await expect(firstValueFrom(reclami.getReclamo(7101))).rejects.toThrow('holds no record');
  const body = { reclamo: {}, aidFields: {} } as TicketSaveBody;
  await expect(firstValueFrom(reclami.updateReclamo(body))).rejects.toThrow('holds no record');
});

it('a save sends dates as texts, and makes lists read again', async () => {
  const reclami = service();
  http.put.mockReturnValue(of({ data: {} }));
  const day = new Date(2026, 2, 5, 10);
  // Names match in any case, so `DATAGUASTO` is converted. Types must begin with lower-case
  // `date`, so `Date` and `smalldatetime` leave their values as they are.
  const aidFields = { DATAGUASTO: day, Scadenza: day, Aggiornata: '2026-03-05', Nota: null };
  await firstValueFrom(reclami.updateReclamo({ reclamo: {}, aidFields } as unknown as TicketSaveBody));
  expect(http.put.mock.calls[0][1].aidFields).toEqual({ ...aidFields, DATAGUASTO: '2026-03-05T10:00:00' });
  expect(forget.mock.calls).toEqual([[]]);
});
