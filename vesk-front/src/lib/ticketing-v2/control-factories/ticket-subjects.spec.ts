import { TestBed } from '@angular/core/testing';
import { Observable, Subject, defer, firstValueFrom, of, throwError } from 'rxjs';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { LookupService } from '@vesk-common/lookup';
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { OfferedSubjects } from '@vesk-front/requests/services/offered-subjects.service';
import { TicketFattureControlFactory } from './ticket-fatture-control.factory';
import { TicketSediControlFactory } from './ticket-sedi-control.factory';

function offer(
  offers: Partial<Record<keyof OfferedSubjects, () => unknown>>,
  getTipiSede: () => Observable<unknown> = () => of([{ id: '5', description: 'Energia' }]),
): void {
  const lookup = { getTipiSede };
  TestBed.configureTestingModule({
    providers: [
      { provide: OfferedSubjects, useValue: offers },
      { provide: LookupService, useValue: lookup },
    ],
  });
}

it.each([
  ['a draft drops an invoice that is no longer offered', false, [5]],
  ['what was sent shows all of its invoices', true, [5, 9]],
])('%s', (_, readonly, invoices) => {
  const list = new Subject<object[]>();
  offer({ getInvoices: () => list });
  const control = TestBed.inject(TicketFattureControlFactory).getControl(
    { motiviReclamoConfig: { statoPagamento: 2 } },
    null,
    1,
  );
  const form = TestBed.inject(QorFormBuilder).group({ control }, undefined, { readonly });
  form.patchValue({ control: [5, 9] });
  list.next([{ idfattura: 5 }]);
  expect([form.value.control, form.valid]).toEqual([invoices, true]);
});

it('the label of an invoice leaves out missing values', () => {
  const [dataEmissione, importo] = [new Date(2026, 2, 5), 12];
  offer({ getInvoices: () => of([{ dataEmissione, importo, numeroFattura: '7' }, { importo }, {}]) });
  const config = { motiviReclamoConfig: { statoPagamento: 2 } };
  const control = TestBed.inject(TicketFattureControlFactory).getControl(config, null, 1);
  TestBed.inject(QorFormBuilder).group({ control });
  expect(control.items().map(({ label, description }) => [label, description])).toEqual([
    ['Fattura del 05/03/26 di 12,00\u00a0€', 'N°7'],
    ['Fattura di 12,00\u00a0€', undefined],
    ['Fattura', undefined],
  ]);
});

it.each([
  [2, ['Deseleziona tutte'], 'Selezionare al massimo 2 fatture'],
  [3, ['Seleziona tutte', 'Deseleziona tutte'], 'Selezionare al massimo 3 fatture'],
  [null, ['Seleziona tutte', 'Deseleziona tutte'], null],
])('of three invoices all can be chosen at once where %s may be', (maxNumeroFatture, offered, hint) => {
  offer({ getInvoices: () => of([{ idfattura: 5 }, { idfattura: 6 }, { idfattura: 7 }]) });
  const config = { motiviReclamoConfig: { statoPagamento: 2, maxNumeroFatture } };
  const control = TestBed.inject(TicketFattureControlFactory).getControl(config, null, 1);
  TestBed.inject(QorFormBuilder).group({ control });
  const actions = control.options.actions?.filter(({ isOffered }) => isOffered?.(control) ?? true);
  expect([actions?.map(({ label }) => label), control.hint()]).toEqual([offered, hint]);
});

const type = (idTipoSede: number, minNumeroSedi: number, maxNumeroSedi?: number) => ({
  motiviReclamoSedi: [{ idTipoSede, minNumeroSedi, maxNumeroSedi }],
});

it.each<[MotiviReclamoConfig, number[] | null, string | null]>([
  [{}, null, null],
  [{ minNumeroSedi: 2 }, [1], 'Selezionare almeno 2 indirizzi'],
  [{ maxNumeroSedi: 1 }, [1, 2], 'Selezionare al massimo un indirizzo'],
  [type(5, 1), [1], 'Selezionare almeno un indirizzo Energia'],
  [type(5, 0, 0), [2], 'Selezionare al massimo 0 indirizzi Energia'],
  [type(6, 2), [2], 'Selezionare almeno 2 indirizzi'],
])('under %o, the sites %o are refused once they are known: %s', (motiviReclamoConfig, chosen, text) => {
  const list = new Subject<object[]>();
  offer({ getSites: () => list });
  const control = TestBed.inject(TicketSediControlFactory).getControl({ motiviReclamoConfig }, null, 1);
  TestBed.inject(QorFormBuilder).group({ control });
  control.setValue(chosen);
  expect(control.pending).toBe(chosen !== null);
  list.next([
    { idsede: 1, listTipiSede: [2] },
    { idsede: 2, listTipiSede: [2, 5] },
  ]);
  expect(control.errors && TestBed.inject(QorErrorMessagesService).text(control.errors)).toBe(text);
});

it.each<[MotiviReclamoConfig, string | null]>([
  [{ maxNumeroSedi: 2 }, null],
  [{ minNumeroSedi: 1 }, 'Selezionare almeno un indirizzo'],
  [type(5, 1), 'Selezionare almeno un indirizzo Energia'],
])('under %o, a field without sites is marked as required if its error is: %s', (config, text) => {
  offer({ getSites: () => of([]) });
  const sites = TestBed.inject(TicketSediControlFactory);
  const control = sites.getControl({ motiviReclamoConfig: config }, null, 1);
  TestBed.inject(QorFormBuilder).group({ control });
  expect(control.errors && TestBed.inject(QorErrorMessagesService).text(control.errors)).toBe(text);
  expect(control.isRequired()).toBe(text !== null);
});

it.each<[MotiviReclamoConfig, number[], boolean]>([
  [{}, [], true],
  [{ minNumeroSedi: 1 }, [], false],
  [{}, [1], false],
])(
  'while the list of sites fails, under %o the sites %o can be sent: %s',
  async (config, chosen, isValid) => {
    offer({ getSites: () => throwError(() => ({ status: 500 })) });
    const sites = TestBed.inject(TicketSediControlFactory);
    const control = sites.getControl({ motiviReclamoConfig: config }, null, 1);
    const form = TestBed.inject(QorFormBuilder).group({ control });
    control.setValue(chosen);
    expect(await firstValueFrom(form.check())).toBe(isValid);
    form.stop();
  },
);

it.each([
  ['until the form is left', 500, [1, 3, 3]],
  ['once where the server refuses', 404, [1, 1, 1]],
])('the names of the types of sites are asked for %s', (_, status, calls) => {
  vi.useFakeTimers();
  let asked = 0;
  const names = defer(() => {
    asked++;
    return throwError(() => ({ status }));
  });
  offer({ getSites: () => of([]) }, () => names);
  const control = TestBed.inject(TicketSediControlFactory).getControl({ motiviReclamoConfig: {} }, null, 1);
  const form = TestBed.inject(QorFormBuilder).group({ control });
  form.open();
  const seen = [asked];
  vi.advanceTimersByTime(20_000);
  seen.push(asked);
  form.close();
  vi.advanceTimersByTime(600_000);
  expect([...seen, asked]).toEqual(calls);
  vi.useRealTimers();
});
