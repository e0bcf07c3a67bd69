import { TestBed } from '@angular/core/testing';
import { detailDefinition } from '../models/detail-definition';
import { DETAIL_CONFIGURATIONS } from './detail-configurations';
import { DetailSourceConfigService } from './detail-source-config.service';

/** Which groups a source shows of a record when a screen asks for all its fields, and the fields of each. */
function shown(detailId: string, record?: object): Record<string, string[]> {
  const source = TestBed.inject(DetailSourceConfigService).getSource(detailId);
  return Object.fromEntries(
    detailDefinition(source, source, record).groups.map(({ group, fields }) => [
      group.groupId,
      fields.map(({ fieldRef }) => fieldRef),
    ]),
  );
}

it('tells the details apart by their ids', () => {
  const ids = TestBed.inject(DETAIL_CONFIGURATIONS).map(({ detailId }) => detailId);
  expect(new Set(ids).size).toBe(13);
  expect(TestBed.inject(DetailSourceConfigService).getSource('[sede] Dettaglio')).toBeUndefined();
});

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
  expect(sede.filter((ref) => /^(p|consumo)/.test(ref) && ref !== 'provincia')).toEqual(refs);
});

it.each([
  ['a company', { cfisc: '0123', piva: '0123' }, ['piva']],
  ['a person', { cfisc: 'RSSMRA' }, ['cfisc']],
  ['a person with a firm', { cfisc: 'RSSMRA', piva: '0123' }, ['cfisc', 'piva']],
  ['nobody yet', undefined, []],
])('shows each tax number once: %s', (_, record, refs) => {
  expect(shown('[anagrafica] dettaglio', record)['anagrafica'].slice(5)).toEqual(refs);
});
