/*
 * Runs `TemplatesRepository` against a mock server and checks what its callers receive. Each test
 * first subscribes through `firstValueFrom`, which sends the request, then answers it with
 * `flush`, and finally awaits the outcome. Covered are the texts for refused saves, deletions that
 * report failure as a value, and the map of templates by name.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { Observable, firstValueFrom } from 'rxjs';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { ContractTemplateModel } from '@vesk-common/adesione/models/contract-template';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { $api } from '@vesk-common-root/api';
import { TemplatesRepository } from './templates.repository';

/**
 * Holds just the properties these tests need; `numeroStep` tells apart templates with equal names.
 */
const template = (name: string, numeroStep = 1) =>
  ({ header: { template: name, numeroStep }, layout: [], settings: {} }) as unknown as ContractTemplateModel;

describe('TemplatesRepository', () => {
  let server: HttpTestingController;
  let templates: TemplatesRepository;

  beforeEach(() => {
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: [...provideMockServer()],
    });
    server = TestBed.inject(HttpTestingController);
    templates = TestBed.inject(TemplatesRepository);
  });

  const duplicate = 'Esiste già un template valido in un periodo che interseca con lo stesso nome.';

  // The presence of `isDuplicate` selects the longer text, not its value: false and true both lead
  // to it. A missing body or another error gives the general text.
  it.each<[string, 'create' | 'update', string, object | null, string]>([
    ['POST', 'create', '', { isDuplicate: false }, `Creazione non possibile: ${duplicate}`],
    ['POST', 'create', '', null, 'Creazione non riuscita.'],
    ['PUT', 'update', '/luce%2Fgas', { isDuplicate: true }, `Salvataggio non possibile: ${duplicate}`],
    ['PUT', 'update', '/luce%2Fgas', { other: true }, 'Salvataggio non riuscito.'],
  ])('%s: a refused %s fails with a text for the screen', async (method, operation, path, errors, text) => {
    const saved: Observable<unknown> = templates[operation](template('luce/gas'));
    // The rejection is awaited from before the answer is flushed, so it is handled when it occurs.
    const outcome = expect(firstValueFrom(saved)).rejects.toBe(text);
    // The slash in `luce/gas` is expected as `%2F`, which keeps the name a single segment of the
    // path.
    const url = $api.raw`contracts-admin/templates${path}`;
    server.expectOne({ method, url }).flush(errors, { status: 400, statusText: 'refused' });
    await outcome;
  });

  // Both answers carry the same body, but after a success it is ignored and `errors` is null.
  it.each([
    [200, { esito: true, errors: null }],
    [403, { esito: false, errors: { inUse: true } }],
  ])('gives the outcome of a deletion with the status %i as a result', async (status, result) => {
    const outcome = firstValueFrom(templates.delete('luce'));
    server
      .expectOne({ method: 'DELETE', url: $api`contracts-admin/templates/luce` })
      .flush({ inUse: true }, { status, statusText: 'answer' });
    expect(await outcome).toEqual(result);
  });

  it('keeps the last of several templates whose names differ only in letter case', async () => {
    const found = firstValueFrom(templates.getHashMap());
    server
      .expectOne($api`contracts-admin/templates`)
      .flush([template('Luce', 1), template('gas'), template('LUCE', 2)]);
    // `Luce` and `LUCE` share the key `luce`, and the second one, with two steps, remains.
    expect(await found).toEqual({ luce: template('LUCE', 2), gas: template('gas') });
  });
});
