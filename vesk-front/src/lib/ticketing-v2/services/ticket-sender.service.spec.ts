/*
 * Covers a new request whose first save got no response, so that it may or may not be on the
 * server. The setup brings every test to that point, with `open.lost` set. Each test then sends
 * again and decides through `get` what a look at the server finds: the request, its absence, or no
 * connection. The counts of `create` and `update` tell whether the request would be stored twice.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { firstValueFrom, of, throwError } from 'rxjs';
import { OpenTicket } from '../models/open-ticket';
import { TicketRemoteDataService } from './ticket-remote-data.service';
import { TicketSavingService } from './ticket-saving.service';
import { TicketSender } from './ticket-sender.service';

const TEXT = { oggetto: 'Trasloco', descrizione: 'Il 3 maggio.' };
/**
 * Angular reports status 0 when no response arrived. Any other status here means that the server
 * did answer.
 */
const failure = (status: number) => throwError(() => new HttpErrorResponse({ status }));
/**
 * Has the same number, 71, as the reserved id below, so a look under that id finds this request.
 */
const stored = { reclamo: { idreclamo: 71, idstatoReclamo: 1, idstep: 1 } };
const found = { isCreation: false, ticketInformations: stored };

describe('a new request whose answer never came', () => {
  const create = vi.fn();
  const update = vi.fn();
  const get = vi.fn();
  let open: OpenTicket;
  let sender: TicketSender;
  const send = (text = TEXT) => firstValueFrom(sender.send(open, text, false));

  beforeEach(async () => {
    [create, update, get].forEach((mock) => mock.mockReset());
    TestBed.configureTestingModule({
      providers: [
        { provide: Store, useValue: { selectSignal: () => () => ({ anagrafica: { idAnagrafica: 9 } }) } },
        { provide: TicketSavingService, useValue: { create, update } },
        { provide: TicketRemoteDataService, useValue: { get } },
      ],
    });
    sender = TestBed.inject(TicketSender);
    const ticket = { isCreation: true, ticketInformations: null };
    open = { ticket, forcedTicketIdState: { used: true, value: 71 } } as OpenTicket;
    // Fails only once. A test that expects another `create` has to say what it returns.
    create.mockReturnValueOnce(failure(0));
    await expect(send()).rejects.toBeDefined();
    expect(open.lost, 'nobody knows').toBeDefined();
  });

  it('is not sent twice if it arrived', async () => {
    get.mockReturnValue(of(found));
    expect(await send()).toEqual(stored.reclamo);
    // The single `create` is the one from the setup, so the second sending only looked and took
    // what was found.
    expect([create.mock.calls.length, update.mock.calls.length, open.lost]).toEqual([1, 0, undefined]);
  });

  it('takes what was written since', async () => {
    get.mockReturnValue(of(found));
    update.mockReturnValue(of(stored));
    // Differs from what was sent first only in its description, which is enough to require an
    // update of the request that was found.
    const formValue = { ...TEXT, descrizione: 'Il 4 maggio.' };
    await send(formValue);
    expect(update).toHaveBeenCalledExactlyOnceWith(found, expect.objectContaining({ formValue }));
  });

  it('is sent again under its number if it did not arrive', async () => {
    // With 404 the server has answered that the request isn't there, so creating it under 71 can't
    // make a second one.
    get.mockReturnValue(failure(404));
    create.mockReturnValue(of(stored));
    await send();
    expect(create).toHaveBeenLastCalledWith(open.ticket, expect.objectContaining({ forcedTicketId: 71 }));
  });

  it('waits while nobody can look', async () => {
    get.mockReturnValue(failure(0));
    await expect(send()).rejects.toBeDefined();
    // The look failed too, so nothing is known yet: no second `create`, and `lost` has to stay for
    // the next try.
    expect([create.mock.calls.length, open.lost !== undefined]).toEqual([1, true]);
  });

  it('is known not to be there once it is refused', async () => {
    get.mockReturnValue(failure(404));
    // A refusal is an answer as well. It settles that nothing was stored, so `lost` is cleared.
    create.mockReturnValue(failure(400));
    await expect(send()).rejects.toBeDefined();
    expect(open.lost).toBeUndefined();
  });
});
