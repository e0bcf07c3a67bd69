/*
 * Tests the monthly rule for declarations, the query of the town check and the refresh after a
 * save. AuthHttpService is replaced by mocks, so each test sets the answer it needs and looks at
 * what the service passed on.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, throwError } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { DichiarazioneCatastale, DichiarazioneCatastaleSaveBody } from '../models/dichiarazione-catastale';
import { DichiarazioniCatastaliService } from './dichiarazioni-catastali.service';

describe('cadastral declarations', () => {
  const [get, post, forget] = [vi.fn(), vi.fn(), vi.fn(async () => undefined)];

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [{ provide: AuthHttpService, useValue: { get, post, apollo: { forget } } }],
    });
  });

  // Only the monthly rule needs a fake clock. The other tests get the real one back.
  afterEach(() => vi.useRealTimers());

  // Months count from 0, so this is 1 March, and the next date is one millisecond earlier.
  const firstOfMarch = new Date(2026, 2, 1);
  const lastOfFebruary = new Date(2026, 1, 28, 23, 59, 59, 999);

  // The two flags are the expected canEdit and canCreate. The state alone decides the first and
  // the date alone the second, so a declaration to be checked from February allows both.
  it.each<[string, Partial<DichiarazioneCatastale> | null, boolean, boolean]>([
    ['none', null, false, true],
    ['to be checked, of this month', { idstato: 0, dataDichiarazione: firstOfMarch }, true, false],
    ['to be checked, of an earlier month', { idstato: 0, dataDichiarazione: lastOfFebruary }, true, true],
    ['checked, of this month', { idstato: 1, dataDichiarazione: firstOfMarch }, false, false],
    ['cancelled, of an earlier month', { idstato: 2, dataDichiarazione: lastOfFebruary }, false, true],
    ['of the same month last year', { idstato: 1, dataDichiarazione: new Date(2025, 2, 9) }, false, true],
    ['cancelled, without a date', { idstato: 2, dataDichiarazione: null }, false, false],
  ])('can be corrected and made once a month: %s', (_, declared, canEdit, canCreate) => {
    // The last minute of 31 March: 1 March is 30 days back but still in the same month.
    vi.useFakeTimers({ now: new Date(2026, 2, 31, 23, 59) });
    const service = TestBed.inject(DichiarazioniCatastaliService);
    const sede = { dichiarazioneCatastale: declared as DichiarazioneCatastale | null };
    expect(service.canDaticatastaliEdit(sede)).toBe(canEdit);
    expect(service.canDaticatastaliCreate(sede)).toBe(canCreate);
    expect(service.canDaticatastaliCreateOrEdit(sede)).toBe(canEdit || canCreate);
  });

  it('checks a town without its code', async () => {
    get.mockReturnValue(of({ data: { isValid: true } }));
    const service = TestBed.inject(DichiarazioniCatastaliService);
    expect(await firstValueFrom(service.checkComuneCatastale(7, null, 'Modena'))).toEqual({ isValid: true });
    // The query is in the options, the second argument of get.
    expect(get.mock.lastCall?.[1].params).toEqual({
      idSede: 7,
      codiceComune: '',
      descrizioneComune: 'Modena',
    });
  });

  it.each([
    ['was saved', of({})],
    ['may have been', throwError(() => 'lost')],
  ])('makes lists read again after a declaration that %s', (_, answer) => {
    post.mockReturnValue(answer);
    const service = TestBed.inject(DichiarazioniCatastaliService);
    // The empty error handler keeps the failed call from being reported as an unhandled error.
    // Both answers arrive synchronously, so the check can follow at once.
    service.createDichiarazioneCatastale({} as DichiarazioneCatastaleSaveBody).subscribe({ error: () => {} });
    expect(forget).toHaveBeenCalled();
  });
});
