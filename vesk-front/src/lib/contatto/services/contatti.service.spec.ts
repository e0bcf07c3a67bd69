/*
 * Checks the query text that `ContattiService` builds from its filters, and what follows a change
 * of status. A stub replaces `AuthHttpService`, so the tests can compare the text handed to
 * `query` and make a POST fail when needed.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, firstValueFrom, of, throwError } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { ContattiQuery, ContattiService } from './contatti.service';

// Undefined means that no query may be sent. The id 0 counts as missing, even with an origin.
it.each<[Partial<ContattiQuery>, string | undefined]>([
  [{ idAnagrafica: [12, '34'] }, 'idAnagrafica: ["12","34"]'],
  [
    { idContatto: 42, userOrigin: 'WE"B', first: 1 },
    String.raw`idContatto: 42, userOrigin: "WE\"B", first: 1, sort: "idContatto"`,
  ],
  [
    { idAnagrafica: [1], unifiedStatusCodes: ['UN-1'], sort: 'nome' },
    'idAnagrafica: ["1"], unifiedStatusCode: ["UN-1"], sort: "nome, idContatto"',
  ],
  [{ idAnagrafica: [] }, undefined],
  [{ idContatto: 42 }, undefined],
  [{ idContatto: 0, userOrigin: 'WEB' }, undefined],
])('queries users with %o', async (filters, args) => {
  const query = vi.fn(() => of(['Anna']));
  TestBed.configureTestingModule({ providers: [{ provide: AuthHttpService, useValue: { query } }] });
  const rows = await firstValueFrom(
    TestBed.inject(ContattiService).get({ properties: ['nome', 'username'], ...filters }),
  );
  expect(rows).toEqual(args ? ['Anna'] : []);
  // `username` is requested twice, by the defaults and by the test, but must appear once; `nome`
  // follows the defaults.
  const fields = 'idContatto username unifiedStatusCode isActive isValidating userOrigin nome';
  expect(query.mock.calls.map(([text]: unknown[]) => text)).toEqual(
    args ? [`{ contatti(${args}) { ${fields} } }`] : [],
  );
});

it('reads users again after a change of status, but not after a failure', async () => {
  const forget = vi.fn();
  const post = vi.fn<() => Observable<unknown>>(() => of(null));
  TestBed.configureTestingModule({
    providers: [{ provide: AuthHttpService, useValue: { post, apollo: { forget } } }],
  });
  const service = TestBed.inject(ContattiService);
  // Only the first call fails. The second falls back to `of(null)` and succeeds.
  post.mockReturnValueOnce(throwError(() => new Error('refused')));
  await expect(firstValueFrom(service.updateStatus('WEB', 42, '0'))).rejects.toThrow('refused');
  expect(forget).not.toHaveBeenCalled();
  await firstValueFrom(service.updateStatus('WEB', 42, '0'));
  expect(forget.mock.calls).toEqual([[]]);
});
