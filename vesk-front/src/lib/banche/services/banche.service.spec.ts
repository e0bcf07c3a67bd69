/*
 * Checks the GraphQL text that getBanche builds, with a stub in place of the HTTP service that
 * would send it.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { BancheService } from './banche.service';

describe('BancheService', () => {
  const query = vi.fn(() => of([]));

  // Zero for first and offset and an empty sort count as not set, and a quote in the id is
  // escaped. The first row names idbanca among its properties, yet the field is expected once.
  it.each<[Parameters<BancheService['getBanche']>, string]>([
    [[7, [-1, 3], ['iban', 'idbanca']], 'idanagrafica: "7",idstatoAllineamento: [null,3]'],
    [
      ['7', [], ['iban'], 10, 20, 'statoAllineamento asc'],
      'idanagrafica: "7",first: 10,offset: 20,sort: "statoAllineamento asc, idbanca"',
    ],
    [['7" }', null, ['iban'], 0, 0, ''], String.raw`idanagrafica: "7\" }"`],
  ])('contains only the filters that are set: %o', async (args, text) => {
    TestBed.configureTestingModule({
      providers: [
        { provide: AuthHttpService, useValue: { query } },
        { provide: HttpService, useValue: {} },
      ],
    });
    // The query is built on subscription, so the stub is not called before this.
    await firstValueFrom(TestBed.inject(BancheService).getBanche(...args));
    expect(query).toHaveBeenLastCalledWith(
      `{ banche( ${text} ) { idbanca iban } }`,
      null,
      expect.any(Function),
    );
  });
});
