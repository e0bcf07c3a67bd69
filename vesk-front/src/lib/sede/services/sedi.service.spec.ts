import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, firstValueFrom, of } from 'rxjs';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { SediService } from './sedi.service';

const DEFAULTS = 'idsede idanagrafica schedaTecnicaEeToday { pod } schedaTecnicaGasToday { pdr }';

describe('SediService', () => {
  const http = { query: vi.fn(), get: vi.fn(), post: vi.fn() };
  const readingsService = new BehaviorSubject(false);
  const service = () => TestBed.inject(SediService);
  const asked = () => http.query.mock.calls.map(([text]) => text);
  const answer = (...sedi: object[]) =>
    http.query.mockImplementation((_text, _variables, mapFn) => of(structuredClone(mapFn({ sedi }))));

  beforeEach(() => {
    Object.values(http).forEach((call) => call.mockReset());
    readingsService.next(false);
    TestBed.configureTestingModule({
      providers: [
        { provide: AuthHttpService, useValue: http },
        { provide: ModuliService, useValue: { isOn: () => readingsService } },
      ],
    });
  });

  it('queries contain only the filters that are set, and each property once', async () => {
    answer();
    await firstValueFrom(service().get([1, 2], [], ['cap', 'idsede', 'schedaTecnicaEeToday.residente']));
    await firstValueFrom(service().get([1], [5, 6], [], { stickersIncluded: ['4'] }, true));
    expect(asked()).toEqual([
      `{ sedi(idanagrafica: ["1","2"], bitMask: "0|0") { ${DEFAULTS.replace('pod', 'pod residente')} cap } }`,
      `{ sedi(idanagrafica: ["1"], idtipiSede: "5,6", isAutoproduttore: true, bitMask: "00000004|0") { ${DEFAULTS} } }`,
    ]);
  });

  it('sends no query without a customer record or with an invalid id', async () => {
    const text = '1) { x }' as unknown as number;
    expect(await firstValueFrom(service().get([], [1], []))).toEqual([]);
    expect(await firstValueFrom(service().getPuntiPrelievo(null))).toEqual([]);
    for (const call of [
      service().get([1], [text], []),
      service().getDettaglio(text, []),
      service().getLettureGas(text, 1),
      service().getLettureGas(1, text),
      service().getLettureEnergia(1, text),
    ]) {
      await expect(firstValueFrom<unknown>(call)).rejects.toThrow();
    }
    expect([http.query, http.get, http.post].some((call) => call.mock.calls.length)).toBe(false);
  });

  it('prepares addresses, types and codes of sites for lists', async () => {
    answer(
      {
        indirizzo: 'VIA ROMA 1',
        cap: '42121',
        localita: 'REGGIO',
        provincia: 're',
        idtipiSede: '1,5',
        schedaTecnicaEeToday: { pod: null },
        schedaTecnicaGasToday: { pdr: '03' },
        idanagraficaNavigation: { ragSoc: 'ACME' },
      },
      { indirizzo: 'VIA ROMA 1', localita: 'REGGIO', schedaTecnicaGasToday: { pdr: '03' } },
    );
    const address = ['indirizzo', 'localita', 'provincia'];
    const rows = await firstValueFrom(
      service().get([1], null, [...address, 'idanagraficaNavigation.ragSoc']),
    );
    expect(rows).toMatchObject([
      {
        indirizzo: 'Via Roma 1',
        indirizzoFull: 'Via Roma 1, 42121 Reggio (RE)',
        listTipiSede: [1, 5],
        podpdr: null,
        'idanagraficaNavigation.ragSoc': 'ACME',
      },
      { cap: '', indirizzoFull: 'Via Roma 1,  Reggio (..)', listTipiSede: [], podpdr: '03' },
    ]);
    const [short] = await firstValueFrom(service().get([1], null, ['indirizzo']));
    expect(Object.keys(short)).not.toContain('indirizzoFull');
  });

  it('reads one site, and fails for an unknown id', async () => {
    answer({ indirizzo: 'VIA ROMA 1', schedaTecnicaEeToday: { pod: 'IT1' } });
    const site = await firstValueFrom(service().getDettaglio(42, ['indirizzo']));
    expect(site).toMatchObject({ indirizzo: 'VIA ROMA 1', podpdr: 'IT1' });
    expect(asked()).toEqual([`{ sedi(idsede: 42) { ${DEFAULTS} indirizzo } }`]);
    answer();
    await expect(firstValueFrom(service().getDettaglio(43, []))).rejects.toThrow();
  });

  it('reads the supply points of each customer record once', async () => {
    http.post.mockReturnValue(of({ data: [{ indirizzo: 'VIA A', cap: '1', ragSocAnagrafica: 'ACME' }] }));
    const points = await firstValueFrom(service().getPuntiPrelievo([1, 1, 2]));
    expect(http.post.mock.lastCall?.[1]).toEqual({ idAnagrafica: [1, 2] });
    expect(points).toMatchObject([
      { indirizzoFull: 'Via A, 1  (..)', 'idanagraficaNavigation.ragSoc': 'ACME' },
    ]);
  });

  it('reads gas readings with another call when their module is switched on', () => {
    const letturaGas = [{ lettura: 7 }];
    answer({ letturaGas });
    http.get.mockReturnValue(of({ data: { letturaGas: [] } }));
    const seen: unknown[] = [];
    const reading = service()
      .getLettureGas(7, 0, ['pcs'])
      .subscribe((site) => seen.push(site?.letturaGas));
    readingsService.next(true);
    reading.unsubscribe();
    expect(seen).toEqual([letturaGas, []]);
    expect(asked()).toEqual(['{ sedi(idsede: 7) { letturaGas { idSede data lettura origineDati pcs } } }']);
    expect(http.get.mock.lastCall).toEqual([
      expect.stringMatching(/api\/lettura\/gas\/get$/),
      { params: { idsede: 7, lastLetture: 0 } },
    ]);
  });

  it('reads the newest readings of an electricity meter', async () => {
    answer();
    expect(await firstValueFrom(service().getLettureEnergia(7, 3))).toBeUndefined();
    expect(asked()[0]).toMatch(
      /^\{ sedi\(idsede: 7\) \{ letturaEne\(first: 3, sort: "data desc"\) \{ idSede data letturaAttivaF4 letturaAttivaF1 .* letturaPotenzaF3 origineDati \} \} \}$/,
    );
  });
});
