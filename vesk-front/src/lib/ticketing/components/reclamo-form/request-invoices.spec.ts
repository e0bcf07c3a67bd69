import { ApplicationRef, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { OfferedSubjects } from '../../services/offered-subjects.service';
import { RequestInvoices } from './request-invoices';

it('sends the invoices that were chosen, also when their list could not be loaded again', async () => {
  const getInvoices = vi.fn().mockReturnValueOnce(of([{ idfattura: 5, idsede: 3, numeroDoc: '12' }]));
  TestBed.configureTestingModule({
    providers: [{ provide: OfferedSubjects, useValue: { getInvoices } }],
  });
  const idReclamo = signal<number | null>(null);
  const context = { config: signal({ statoPagamento: 2 }), idAnagrafica: signal(1), isSent: signal(false) };
  const invoices = TestBed.runInInjectionContext(() => new RequestInvoices({ ...context, idReclamo }));
  const settled = () => TestBed.inject(ApplicationRef).whenStable();
  invoices.items$.subscribe();
  await settled();
  getInvoices.mockReturnValueOnce(throwError(() => new Error('refused')));
  idReclamo.set(7);
  await settled();
  expect(invoices.loaded.hasFailed()).toBe(true);
  expect(invoices.links([5], [])).toMatchObject([{ idfattura: 5, idsede: 3 }]);
});
