/*
 * Tests the real sources through Angular's injector: their ids, the token that adds more, and the
 * conditions that hide fields and groups. The helper runs `detailDefinition` and reduces the
 * result to names, so the expectations don't depend on labels or formatters.
 */
import { TestBed } from '@angular/core/testing';
import { detailDefinition } from '../models/detail-definition';
import { DETAIL_CONFIGURATIONS } from './detail-configurations';
import { DetailSourceConfigService } from './detail-source-config.service';

/** The groups that a source shows for a record, with their fields, when a screen configures all fields. */
function shown(detailId: string, record?: object): Record<string, string[]> {
  // The source also serves as the screen's configuration, because its `fields` have the `fieldRef`
  // that a configuration needs. Whatever is absent from the result was therefore hidden by a
  // condition or is a group without fields.
  const source = TestBed.inject(DetailSourceConfigService).getSource(detailId);
  return Object.fromEntries(
    detailDefinition(source, source, record).groups.map(({ group, fields }) => [
      group.groupId,
      fields.map(({ fieldRef }) => fieldRef),
    ]),
  );
}

it('gives each detail a different id', () => {
  const service = TestBed.inject(DetailSourceConfigService);
  // Two sources with the same id would make the set smaller than 13. The number must change when a
  // built-in source is added or removed.
  expect(new Set(service.sources.map(({ detailId }) => detailId)).size).toBe(13);
  // The lookup is case-sensitive: the id has a small "d" in "dettaglio".
  expect(service.getSource('[sede] Dettaglio')).toBeUndefined();
});

it('finds the sources that an embedding page adds beside the built-in ones', () => {
  const added = { detailId: '[page] dettaglio', fields: [], groups: [] };
  // This must come before the first `inject`, because the service reads the token once, when it is
  // created.
  TestBed.configureTestingModule({
    providers: [{ provide: DETAIL_CONFIGURATIONS, useValue: added, multi: true }],
  });
  const service = TestBed.inject(DetailSourceConfigService);
  expect(service.getSource('[page] dettaglio')).toBe(added);
  expect(service.getSource('[sede] dettaglio')).toBeDefined();
});

// An empty `pod` counts as no sheet, even beside another value, while the text '0' counts as a
// `pdr`. Gas needs just one of `remi` and `pdr`.
it.each([
  ['no sheets', {}, []],
  ['a sheet without its point', { schedaTecnicaEeToday: { pod: '', residente: 1 } }, []],
  ['gas known by its cabin', { schedaTecnicaGasToday: { remi: '34' } }, ['sktGAS']],
  ['both', { schedaTecnicaEeToday: { pod: 'IT' }, schedaTecnicaGasToday: { pdr: '0' } }, ['sktEE', 'sktGAS']],
])('shows the technical sheets that a site has: %s', (_, record, groups) => {
  expect(Object.keys(shown('[sede] dettaglio', record))).toEqual(['sede', ...groups]);
});

it.each([
  ['EE', ['pod', 'consumocontrattualeee']],
  ['GAS', ['pdr', 'consumocontrattualegas']],
  ['H2O', []],
])('shows the point of a contract line under the name of its service: %s', (codUtility, refs) => {
  const sede = shown('[contratto] dettaglio', { codUtility })['sede'];
  // The pattern keeps names that start with "p" or "consumo". `provincia` also matches but shows
  // for every service, so it is taken out by name.
  expect(sede.filter((ref) => /^(p|consumo)/.test(ref) && ref !== 'provincia')).toEqual(refs);
});

it.each([
  ['a company', { cfisc: '0123', piva: '0123' }, ['piva']],
  ['a person', { cfisc: 'RSSMRA' }, ['cfisc']],
  ['a person with a firm', { cfisc: 'RSSMRA', piva: '0123' }, ['cfisc', 'piva']],
  ['no record', undefined, []],
])('shows each tax number once: %s', (_, record, refs) => {
  // The first five fields have no condition, so the slice leaves just `cfisc` and `piva`. A new
  // field before them would shift this index.
  expect(shown('[anagrafica] dettaglio', record)['anagrafica'].slice(5)).toEqual(refs);
});
