/*
 * Checks what the lookup functions send, in two tables whose row names are also the expected text.
 * The first table runs the real `HttpService` against a mock server and compares addresses and
 * answers. The second replaces the client by a bare `query` function and compares the query text
 * alone.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable, firstValueFrom, of } from 'rxjs';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { HttpService } from '@vesk-common/http/http.service';
import { checkIban } from './check-iban';
import { getBanche } from './get-banche';
import { getContatto } from './get-contatto';
import { getContratti } from './get-contratti';
import { getSedi } from './get-sedi';
import { getSediFornituraNonAssociate } from './get-sedi-fornitura-non-associate';
import { getStatoBanche } from './get-stato-banche';
import { getTipiPagamentoAnagrafica } from './get-tipi-pagamento-anagrafica';

describe('the lookups of request forms', () => {
  // The two rows with `idSede` tell null from 0: null leaves the parameter out, while 0 is sent.
  // The `&` in the IBAN has to arrive as `%26`, or it would begin another parameter.
  it.each<[string, (client: ApiHttpClient) => Observable<unknown>]>([
    ['banche/anagrafica/7', (client) => getBanche(client, 7)],
    ['banche/anagrafica/7/stato', (client) => getStatoBanche(client, 7)],
    ['banche/check-iban?iban=IT60%26', (client) => checkIban(client, 'IT60&')],
    ['anagrafica/7/sedi-fornitura-non-associate', (client) => getSediFornituraNonAssociate(client, 7, null)],
    [
      'anagrafica/7/sedi-fornitura-non-associate?idSede=0',
      (client) => getSediFornituraNonAssociate(client, 7, 0),
    ],
    [
      'anagrafica/7/tipi-pagamento?idRigheContratto=11&idRigheContratto=12',
      (client) => getTipiPagamentoAnagrafica(client, 7, [11, 12]),
    ],
  ])('%s', async (address, ask) => {
    TestBed.configureTestingModule({ providers: provideMockServer() });
    // `firstValueFrom` subscribes at once, which sends the request. Awaiting it here would hang,
    // because the answer is only given by `flush` below.
    const answer = firstValueFrom(ask(TestBed.inject(HttpService)));
    const request = TestBed.inject(HttpTestingController).expectOne(({ urlWithParams }) =>
      urlWithParams.endsWith(`/api/${address}`),
    );
    // Answers about banks are wrapped in `data`.
    request.flush(address.startsWith('banche') ? { data: [1] } : [1]);
    expect(await answer).toEqual([1]);
  });

  it.each<[string, (client: ApiHttpClient) => Observable<unknown>]>([
    ['contatto(idcontatto: 5)', (client) => getContatto(client, 5)],
    [
      'contratti(idanagrafica: "7", idmacroStato: [1, 2], distinct: true)',
      (client) => getContratti(client, 7),
    ],
    ['sedi(idanagrafica: "7", idtipiSede: "1,2,3,4,5,6")', (client) => getSedi(client, 7, [])],
    ['sedi(idanagrafica: "7", idtipiSede: "3")', (client) => getSedi(client, 7, [3], true)],
  ])('%s', (text, ask) => {
    // An empty result is enough, because `getSedi` then just maps its absent `data` to undefined.
    const query = vi.fn((_document: string) => of({}));
    ask({ query } as unknown as ApiHttpClient).subscribe();
    // The braces around the text enclose the whole argument list, so an extra argument fails the
    // test too.
    expect(query.mock.lastCall?.[0]).toContain(`{ ${text} {`);
  });
});
