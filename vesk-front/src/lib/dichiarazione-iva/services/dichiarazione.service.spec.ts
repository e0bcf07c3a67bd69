/*
 * Checks the query texts that the service builds and the ids that it refuses. A mocked `query`
 * applies the service's own mapping function to a fixed answer, so no server is needed.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { DichiarazioneIvaService } from './dichiarazione.service';

describe('DichiarazioneIvaService', () => {
  const records = [{ iddichiarazione: 7 }];
  const query = vi.fn((_text, _variables, mapFn) => of(mapFn({ dichiarazioneIva: records })));

  beforeEach(() => {
    // Forgets the earlier calls but keeps the mocked answer. The tests share this mock and check
    // its calls.
    query.mockClear();
    TestBed.configureTestingModule({ providers: [{ provide: AuthHttpService, useValue: { query } }] });
  });

  it('queries a list and one declaration, with each field once', async () => {
    const service = TestBed.inject(DichiarazioneIvaService);
    expect(await firstValueFrom(service.get(12, ['articolo', 'iddichiarazione']))).toEqual(records);
    expect(await firstValueFrom(service.getDettaglio(12, 7, ['codutility']))).toEqual(records[0]);
    // `iddichiarazione` is queried once, although the first call also names it as a property.
    expect(query.mock.calls.map(([text]) => text)).toEqual([
      '{ dichiarazioneIva(idanagrafica: "12") { iddichiarazione idanagrafica articolo } }',
      '{ dichiarazioneIva(idanagrafica: 12, iddichiarazione: 7) { iddichiarazione codutility } }',
    ]);
  });

  const unsafe = [undefined, '', '07', ' 7', '7.5', '7) { note } }'] as unknown as number[];
  it.each(unsafe)('sends no query with the invalid id %o', async (id) => {
    const service = TestBed.inject(DichiarazioneIvaService);
    // `firstValueFrom` rejects if nothing is emitted, so this also proves that undefined is really
    // emitted.
    expect(await firstValueFrom(service.getDettaglio(id, 7, []))).toBeUndefined();
    expect(await firstValueFrom(service.getDettaglio(12, id, []))).toBeUndefined();
    expect(query).not.toHaveBeenCalled();
  });
});
