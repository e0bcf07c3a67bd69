import { TestBed } from '@angular/core/testing';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { chosenNotifications, notificationForm } from './notification-forms';

const bills = { idNotificaCategoria: 2, idCanaliNotifica: [5], description: 'Bollette' };
const canali = [{ idCanaliNotifica: 5, descrizione: 'SMS' }];
const preference = { idNotificaCategoria: 2, idCanaliNotifica: 5 };
const sent = (attivo: boolean) => [{ idNotificaCategoria: '2', idCanaliNotifica: '5', attivo }];

const form = (forza?: boolean, attivo?: boolean) =>
  notificationForm(TestBed.inject(QorFormBuilder), bills, {
    canali,
    defaults: forza === undefined ? [] : [{ ...preference, forza }],
    chosen: attivo === undefined ? [] : [{ ...preference, attivo }],
  });

it.each([
  ['nothing', undefined, undefined, false, sent(false)],
  ['a default', false, undefined, true, sent(true)],
  ['a default that the customer switched off', false, false, false, sent(false)],
  ['what the customer switched on', undefined, true, true, sent(true)],
  ['what the retailer always sends', true, false, true, []],
])('shows %s, and sends what may be chosen', (_, forza, attivo, isOn, request) => {
  const group = form(forza, attivo);
  expect(group.getRawValue()).toEqual({ 'cat-2-5': isOn });
  expect(chosenNotifications([group])).toEqual(request);
});
