/*
 * Renders the ticket form with an empty form group for several states of a request and compares
 * the button texts, in order, with an expected list. The settings and the stored request are
 * varied together, to show which of the two decides.
 */
import { TestBed } from '@angular/core/testing';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { TicketFormComponent } from './ticket-form.component';

const stored = (idstatoReclamo: number) => ({ reclamo: { idstatoReclamo }, isDraft: false });

// For a stored request the draft setting has no say: a draft keeps "Salva bozza" with the setting
// off, and a sent request lacks it with the setting on.
it.each<[string, object | null, boolean, string[]]>([
  ['a new request', null, true, ['Salva bozza', 'Invia']],
  ['a new one where drafts are not kept', null, false, ['Invia']],
  ['a draft', { ...stored(10), isDraft: true, isUpdatable: true }, false, ['Salva bozza', 'Invia']],
  ['a sent one that waits for the customer', { ...stored(1), isUpdatable: true }, true, ['Invia']],
  ['a sent one', stored(1), true, []],
])('%s: %o', (_, ticketInformations, salvaBozzaEnabled, buttons) => {
  const fixture = TestBed.createComponent(TicketFormComponent);
  fixture.componentRef.setInput('form', new QorFormBuilder().group({}));
  fixture.componentRef.setInput('ticketSettings', { salvaBozzaEnabled });
  fixture.componentRef.setInput('ticketRemoteData', {
    ticketInformations,
    ticketSystemConfiguration: { motiviReclamoConfig: {} },
    motivoReclamo: { idMotivoReclamo: 1 },
  });
  fixture.detectChanges();
  const shown = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  expect([...shown].map(({ textContent }) => textContent?.trim())).toEqual(buttons);
});
