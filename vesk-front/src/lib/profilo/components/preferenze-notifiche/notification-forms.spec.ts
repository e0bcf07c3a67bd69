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
  ['a channel without settings', undefined, undefined, false, sent(false)],
  ['a default channel', false, undefined, true, sent(true)],
  ['a default channel that the customer switched off', false, false, false, sent(false)],
  ['a channel that the customer switched on', undefined, true, true, sent(true)],
  ['a channel that the retailer always uses', true, false, true, []],
])('shows the state of %s, and sends it if the customer can change it', (_, forza, attivo, isOn, request) => {
  const group = form(forza, attivo);
  expect(group.getRawValue()).toEqual({ 'cat-2-5': isOn });
  expect(chosenNotifications([group])).toEqual(request);
});
