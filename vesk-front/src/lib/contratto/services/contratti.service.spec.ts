/*
 * Checks the query text, the conversion of rows and the handling of bad ids in `ContrattiService`.
 * The HTTP service is a stub. Where a test needs rows, the stub runs the mapping function that it
 * receives on a prepared answer, so the service's own mapping is covered too.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { ContrattiQuery, ContrattiService } from './contratti.service';

describe('ContrattiService', () => {
  const query = vi.fn();
  // Injects on demand, because the testing module is configured only in `beforeEach`.
  const service = () => TestBed.inject(ContrattiService);

  beforeEach(() => {
    // The mock is shared, so the checks that `query` was not called depend on this reset.
    query.mockReset();
    TestBed.configureTestingModule({ providers: [{ provide: AuthHttpService, useValue: { query } }] });
  });

  // Empty values differ: `macrostati: []` drops out, but `codUtility: []` is sent as an empty
  // list, and `stickers: {}` still gives a mask. The offset 0 is left out, while 100 is sent. A
  // quote inside a code must be escaped, or it would end the string early.
  it.each<[Partial<ContrattiQuery>, string]>([
    [
      {
        idAnagrafiche: [101, 102],
        macrostati: [2, 3],
        sort: 'dataInizioValidita desc',
        first: 100,
        offset: 0,
      },
      'idanagrafica: ["101","102"], idmacroStato: [2,3], first: 100, sort: "dataInizioValidita desc, idrigaContratto"',
    ],
    [
      { lastContrattoSede: true, idBanca: 4, stickers: {}, codUtility: 'GAS', offset: 100, distinct: true },
      'lastContrattoSede: true, idbanca: 4, bitMask: "0|0", codUtility: "GAS", offset: 100, distinct: true',
    ],
    [{ macrostati: [], codUtility: [], idCreditcard: 5 }, 'idcreditcard: 5, codUtility: []'],
    [{ codUtility: 'G" }' }, String.raw`codUtility: "G\" }"`],
  ])('queries contain only the filters that are set: %o', (values, args) => {
    const text = service().buildGQLQuery({ properties: ['indirizzo', 'codUtility'], ...values });
    expect(text).toBe(`{ contratti(${args}) { idrigaContratto codUtility idbanca idcreditcard indirizzo } }`);
  });

  it('sends no query without a customer record or with an invalid id', async () => {
    const ask = (values: Partial<ContrattiQuery>) =>
      firstValueFrom(service().getContratti({ properties: [], ...values }));
    expect(await ask({ idAnagrafiche: [], macrostati: [1] })).toEqual([]);
    // The cast passes text where the type wants a number. The error must come through the
    // Observable, since one thrown directly would escape `rejects`.
    await expect(ask({ idAnagrafiche: [1], idBanca: '1) { x }' as unknown as number })).rejects.toThrow();
    expect(query).not.toHaveBeenCalled();
  });

  it('converts dates and capital letters for tables', async () => {
    // This row has no `idanagraficaNavigation`, so its copied name must be null.
    const row = { idrigaContratto: 1, indirizzo: 'VIA ROMA 1', localita: null };
    const withDates = {
      finestraLetturaDal: '2026-03-01T00:00:00+01:00',
      idanagraficaNavigation: { ragSoc: 'ACME' },
    };
    query.mockImplementation((_text, _variables, mapFn) =>
      of(mapFn({ contratti: [row, { ...row, ...withDates }] })),
    );
    const rows = await firstValueFrom(service().getContratti({ idAnagrafiche: [1], properties: [] }));
    // Months count from 0, so the expected date is 1 March at local midnight.
    expect(rows).toMatchObject([
      { indirizzo: 'Via Roma 1', localita: null, 'idanagraficaNavigation.ragSoc': null },
      { finestraLetturaDal: new Date(2026, 2, 1), 'idanagraficaNavigation.ragSoc': 'ACME' },
    ]);
    expect(query.mock.lastCall?.[3]).toEqual({ fetchPolicy: 'network-only' });
  });

  it('reads one contract line, and finds nothing for an unknown id', async () => {
    const rows = [{ idrigaContratto: 5, indirizzo: 'VIA ROMA 1' }];
    // `splice(0)` empties the array, so the first call finds the row and the second finds none.
    query.mockImplementation((_text, _variables, mapFn) => of(mapFn({ contratti: rows.splice(0) })));
    const ask = () => firstValueFrom(service().getDettaglio(5, ['indirizzo'], 'EE'));
    // The address keeps its capitals, because only the list converts rows.
    expect(await ask()).toMatchObject({ indirizzo: 'VIA ROMA 1' });
    expect(await ask()).toBeUndefined();
    expect(query.mock.lastCall?.[0]).toContain('contratti(idrigaContratto: 5, codUtility: "EE") {');
    await expect(
      firstValueFrom(service().getDettaglio('5) { x }' as unknown as number, [])),
    ).rejects.toThrow();
  });
});
