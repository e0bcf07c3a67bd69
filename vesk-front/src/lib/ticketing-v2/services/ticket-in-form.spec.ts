/*
 * Plays through sending a request whose answer is lost or whose draft is gone, and checks what the
 * next form does with the content left behind. `TicketInForm` and its services are real; the calls
 * to the server are mocked. Each test opens a form, sends, leaves it and opens another, and this
 * order matters because the second form starts from what the first one left.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { of, throwError } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { SubjectControls } from '@vesk-front/requests/services/subject-controls.service';
import { DocumentDownloader } from './document-downloader.service';
import { TicketInForm } from './ticket-in-form';
import { toTicketInformations } from './ticket-remote-data.service';

const ID = 71;
/**
 * Status 0 is what Angular reports when no answer arrived, so it stays open whether the server
 * saved the request.
 */
const fail = (status: number) => throwError(() => new HttpErrorResponse({ status }));
const stored = (idstatoReclamo: ReclamiStato) =>
  ({
    reclamo: { idreclamo: ID, idstatoReclamo, idstep: 1, motivoReclamo: 'Carica', dettagli: 'Da cambiare' },
    aidFields: { FasciaTaglia: 50 },
  }) as unknown as ReclamoResourceWithConfig;

describe('a request with a specialized form', () => {
  const get = vi.fn();
  const save = vi.fn();
  // The reservation gives the id 71, the same as in `stored`, so the request that `get` finds has
  // the reserved id. Other posts get what the test has set for `save`.
  const post = (address: string) =>
    address.endsWith('v2/tickets/id') ? of({ data: { ticketId: ID } }) : save();

  function open(draft?: ReclamoResourceWithConfig) {
    const ticket = {
      isCreation: !draft,
      ticketInformations: draft ? toTicketInformations(draft) : null,
      ticketSystemConfiguration: {
        motiviReclamoConfig: { maxNumeroSedi: 0 },
        motiviReclamoDynamicConfig: {},
      },
      motivoReclamo: { idMotivoReclamo: 35, motivoGuid: TicketGuid.CanoneMensile },
    };
    const { form, request } = TestBed.runInInjectionContext(() => new TicketInForm(ticket));
    const { FasciaTaglia } = (form.controls['specializedForm'] as QorFormGroup).controls;
    return {
      request,
      amount: () => FasciaTaglia.value,
      // Acts like a user: the control is made dirty before its value changes, so the specialized
      // form counts as changed even if it ends at its first value.
      choose: (...amounts: (number | null)[]) =>
        amounts.forEach((amount) => {
          FasciaTaglia.markAsDirty();
          FasciaTaglia.setValue(amount);
        }),
    };
  }

  beforeEach(() => {
    // `localStorage` outlives the `TestBed`, so entries of an earlier test would still be there.
    localStorage.clear();
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    vi.spyOn(console, 'info').mockImplementation(() => {});
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          auth: () => ({ anagrafica: { idAnagrafica: 7 }, user: { idContatto: 5 } }),
          moduli: () => ({ moduli: {} }),
        }),
        { provide: AuthHttpService, useValue: { get, post, apollo: { forget: vi.fn() } } },
        { provide: HttpService, useValue: {} },
        { provide: SubjectControls, useValue: {} },
        { provide: DocumentDownloader, useValue: {} },
      ],
    });
  });
  afterEach(() => vi.restoreAllMocks());

  // The choices 50 and then null leave the amount empty again. The form is dirty then, but its
  // values are those of an untouched one.
  it.each<[string, (number | null)[], (number | null)[]]>([
    ['before the answer was lost', [50, null], []],
    ['after the answer was lost', [], [50, null]],
  ])('is not offered again if a choice was changed back %s', async (_, before, after) => {
    const first = open();
    first.choose(...before);
    save.mockReturnValue(fail(0));
    expect(await first.request.send(false)).toBe('unknown');
    first.request.leave();

    const next = open();
    next.choose(...after);
    const found = {
      reclamoResourceWithConfig: stored(ReclamiStato.Aperto),
      motiviReclamoConfigResource: { motiviReclamoConfig: {} },
    };
    // `save` still fails with status 0, so the result `sent` has to come from the request that
    // `get` finds.
    get.mockReturnValue(of({ data: found }));
    expect(await next.request.send(false)).toBe('sent');
  });

  it('keeps the values of a draft that the server no longer has, also if none was changed', async () => {
    const draft = open(stored(ReclamiStato.SalvatoWeb));
    get.mockReturnValue(fail(404));
    expect(await draft.request.send(false)).toBe('gone');
    draft.request.leave();
    // This form is opened without a draft, so the 50 can come only from what the first form left,
    // although nobody changed it there.
    expect(open().amount()).toBe(50);
  });
});
