import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { firstValueFrom, of } from 'rxjs';
import {
  TicketGuid,
  isTicketAutomatizzato,
  isTicketAutomatizzatoWithAdminFields,
} from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { FormConfigurationService } from './providers/form-configuration.service';
import { getControlValue } from './utils/get-control-value';
import { getOptionsFactoryFromAID } from './utils/get-options-factory-from-aid';

it.each([
  [TicketGuid.ContiCorrenti.toLowerCase(), true, true],
  [TicketGuid.IndirizzoFatturazione, true, false],
  [`{${TicketGuid.ContiCorrenti}}`, false, false],
  ['toString', false, false],
  [null, false, false],
])('request type %s', (guid, isAutomated, hasAdminFields) => {
  expect([isTicketAutomatizzato(guid), isTicketAutomatizzatoWithAdminFields(guid)]).toEqual([
    isAutomated,
    hasAdminFields,
  ]);
});

it('a form is found by its type and environment', () => {
  const forms = TestBed.inject(FormConfigurationService);
  const test = '00000000-0000-0000-0000-000000000000';
  const find = (guid: string | null, environment: string) =>
    forms.get(guid, environment as 'user', { isDisabled: of(false) });
  expect([find(test, 'user'), find(test, 'ADMIN'), find(null, 'admin')]).toEqual([null, null, null]);
  const found = find(test, 'admin');
  expect([found?.title, found?.formGroup.getRawValue()]).toEqual(['Test B', { g: 4 }]);
});

it('a control follows the value of another one while that is enabled', () => {
  const list = [1];
  const group = new FormGroup({
    a: new FormControl<unknown>({ value: 1, disabled: true }),
    b: new FormControl(),
  });
  const seen: unknown[] = [];
  getControlValue(group.controls.b, 'a').subscribe((value) => seen.push(value));
  group.controls.a.enable();
  group.controls.a.setValue(1);
  group.controls.a.setValue(list);
  group.controls.a.setValue([...list]);
  group.controls.a.disable();
  expect(seen).toEqual([1, [1], [1], undefined]);
  expect(() => getControlValue(new FormControl(), 'a')).toThrow('"a"');
});

it('choices come from the extra field of the request type', async () => {
  const fields = [{ name: 'Tipo', evaluatedChoice: { '': '-', B: 'CORE', 2: 'due', 1: 'uno' } }];
  const choices = (name: string) => firstValueFrom(getOptionsFactoryFromAID(fields as never, name));
  expect(await choices('Tipo')).toEqual([
    { value: '1', label: 'uno' },
    { value: '2', label: 'due' },
    { value: 'B', label: 'CORE' },
  ]);
  expect(await choices('tipo')).toEqual([]);
});
