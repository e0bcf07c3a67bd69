import { TestBed } from '@angular/core/testing';
import { Subject, of } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { OfferedSubjects } from '@vesk-front/ticketing/services/offered-subjects.service';
import { TicketFattureControlFactory } from './ticket-fatture-control.factory';

it.each([
  ['a draft drops the invoices that are no longer offered', false, [5]],
  ['what was sent shows all of its invoices', true, [5, 9]],
])('%s', (_, readonly, left) => {
  const list = new Subject<object[]>();
  const offers = { getInvoices: () => list };
  TestBed.configureTestingModule({ providers: [{ provide: OfferedSubjects, useValue: offers }] });
  const control = TestBed.inject(TicketFattureControlFactory).getControl(
    { motiviReclamoConfig: { statoPagamento: 2 } },
    null,
    1,
  );
  const form = TestBed.inject(QorFormBuilder).group({ control }, undefined, { readonly });
  form.patchValue({ control: [5, 9] });
  expect(form.value.control).toEqual([5, 9]);
  list.next([{ idfattura: 5 }]);
  expect(form.value.control).toEqual(left);
});

it.each([
  [2, ['Deseleziona tutte'], 'Selezionare al massimo 2 fatture'],
  [3, ['Seleziona tutte', 'Deseleziona tutte'], 'Selezionare al massimo 3 fatture'],
  [null, ['Seleziona tutte', 'Deseleziona tutte'], null],
])('of three invoices all can be chosen at once where %s may be', (maxNumeroFatture, offered, hint) => {
  const offers = { getInvoices: () => of([{ idfattura: 5 }, { idfattura: 6 }, { idfattura: 7 }]) };
  TestBed.configureTestingModule({ providers: [{ provide: OfferedSubjects, useValue: offers }] });
  const config = { motiviReclamoConfig: { statoPagamento: 2, maxNumeroFatture } };
  const control = TestBed.inject(TicketFattureControlFactory).getControl(config, null, 1);
  TestBed.inject(QorFormBuilder).group({ control });
  const actions = control.options.actions?.filter(({ isOffered }) => isOffered?.(control) ?? true);
  expect([actions?.map(({ label }) => label), control.hint()]).toEqual([offered, hint]);
});
