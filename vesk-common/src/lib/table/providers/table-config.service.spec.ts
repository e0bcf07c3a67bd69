import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';
import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TableConfigService } from './table-config.service';
import { TABLE_CONFIGURATIONS } from './table-configurations';

function sources() {
  registerLocaleData(italian);
  TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: 'it' }] });
  return TestBed.inject(TableConfigService);
}

it('gives different names to all tables, and to the columns and actions of each', () => {
  const all = sources().sources;
  expect(new Set(all.map(({ tableId }) => tableId)).size).toBe(all.length);
  for (const { tableId, columns, actions } of all) {
    const names = [...columns.map(({ fieldRef }) => fieldRef), ...actions.map(({ actionRef }) => actionRef)];
    expect(new Set(names).size, tableId).toBe(names.length);
  }
});

it('finds the sources that an embedding page adds beside the built-in ones', () => {
  const added = { tableId: '[page] lista', columns: [], actions: [], groups: [] };
  TestBed.configureTestingModule({
    providers: [{ provide: TABLE_CONFIGURATIONS, useValue: added, multi: true }],
  });
  const service = TestBed.inject(TableConfigService);
  expect(service.getConfig('[page] lista')).toBe(added);
  expect(service.getConfig('[sede] lista-sedi')).toBeDefined();
});

it.each([
  ['[lettura] storico-letture-gas', 'data', '2026-03-05T00:00:00Z', '05/03/26'],
  ['[lettura] storico-letture-gas', 'lettura', 1234.5678, '1.234,568'],
  ['[consumi] consumi-fatturati-gas', 'competenza', new Date(2024, 2, 1), 'marzo 2024'],
  ['[fatturazione] invoices-list', 'importofattura', 1234.5, '1.234,50\u00a0€'],
  ['[fatturazione] invoices-list', 'utilitytext', 'G', 'GAS'],
  ['[fatturazione] invoices-list', 'utilitytext', 'EE', 'EE'],
  ['[sede] lista-sedi', 'tipiSede', 'Fornitura,Legale', 'Fornitura, Legale'],
  ['[sede] lista-sedi', 'tipiSede', null, ''],
  ['[dati-catastali] lista-dati-catastali', 'dichiarazioneCatastale', null, 'Mancante'],
  ['[dati-catastali] lista-dati-catastali', 'dichiarazioneCatastale', { stato: 'Valida' }, 'Valida'],
  ['[contatto] contatti-table', 'privacyContratto', null, 'Non specificata'],
  ['[misure-elettriche] dati-misure', 'giornosettimana', '2024-03-05T00:00:00', 'martedì'],
  ['[misure-elettriche] dati-misure', 'unitamisura', undefined, 'kWh'],
  ['[misure-elettriche] dati-fasce', 'potMax', 1234.5, '1.234,5'],
  ['[misure-elettriche] dati-cosphi', 'unitamisura', 'cos', 'Cos φ'],
  ['[misure-elettriche] dati-sbilancio', 'fontedati', 'sbilancioPerc', 'Sbilancio (%)'],
  ['[previsioni] storico-previsioni', 'caricamentoParziale', 1, 'Sì'],
  ['[previsioni] storico-previsioni', 'caricamentoParziale', true, 'No'],
])('%s shows "%s"', (tableId, name, value, text) => {
  const column = sources()
    .getConfig(tableId)
    ?.columns.find(({ fieldRef }) => fieldRef === name);
  expect(column?.pipe?.transform(value)).toBe(text);
});
