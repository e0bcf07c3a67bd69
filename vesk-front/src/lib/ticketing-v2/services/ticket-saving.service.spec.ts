/*
 * Sends requests through the real saving service and the real TicketSaveFactory, with only the
 * HTTP service faked, so the tests see the very body that would be posted. `ticketWith` makes the
 * loaded request and `params` what the customer filled in, each with defaults that a test
 * overrides. The fake also holds `apollo.forget`, whose calls show when lists are made to read
 * again.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, throwError } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { TicketFormValue } from '../models/ticket-form-value';
import { TicketInformations, TicketRemoteData } from '../models/ticket-remote-data';
import { TicketSavingParameters } from './ticket-save-factory';
import { TicketSavingService } from './ticket-saving.service';

const post = vi.fn();
const forget = vi.fn();

/**
 * The casts let a test give only the parts that it needs. Null makes a new request, as in a real
 * reply.
 */
function ticketWith(ticketInformations: object | null, definitions: object[] = []): TicketRemoteData {
  return {
    isCreation: !ticketInformations,
    ticketInformations: ticketInformations as TicketInformations | null,
    ticketSystemConfiguration: {
      aidFieldsDefinition: definitions as never,
      motiviReclamoConfig: { idMotivoReclamo: 22, idStatoReclamo: 1, idStep: 4, idReparto: 3, idCanaleIN: 5 },
    },
    motivoReclamo: { idMotivoReclamo: 22 },
  };
}

/**
 * `sedi` and `fatture` are absent by default, which to the factory means a form without these
 * fields, so stored links stay.
 */
const params = (
  more: Partial<TicketFormValue> = {},
  other: Partial<TicketSavingParameters> = {},
): TicketSavingParameters => ({
  formValue: { oggetto: 'Contatore', descrizione: 'Gira da solo', ...more },
  idAnagrafica: 1001,
  isDraft: false,
  ...other,
});

describe('TicketSavingService', () => {
  let service: TicketSavingService;
  // A function, because the body exists only after the service has posted.
  const sent = () => post.mock.lastCall?.[1];

  beforeEach(() => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    post.mockReset().mockReturnValue(of({ data: { reclamo: { idreclamo: 471 } } }));
    forget.mockReset();
    TestBed.configureTestingModule({
      providers: [{ provide: AuthHttpService, useValue: { post, apollo: { forget } } }],
    });
    service = TestBed.inject(TicketSavingService);
  });
  afterEach(() => vi.restoreAllMocks());

  it('creates a request under the reserved id, and makes lists read again', async () => {
    const saved = await firstValueFrom(service.create(ticketWith(null), params({}, { forcedTicketId: 471 })));
    expect(saved.reclamo.idreclamo).toBe(471);
    expect(post).toHaveBeenCalledExactlyOnceWith(
      expect.stringMatching(/api\/v2\/tickets\?idAnagrafica=1001$/),
      {
        reclamo: {
          idfornitore: 0,
          dataOra: expect.any(Date),
          idreclamo: 471,
          idanagrafica: '0',
          motivoReclamo: 'Contatore',
          dettagli: 'Gira da solo',
          idmotivoReclamo: 22,
          idstatoReclamo: 1,
          idstep: 4,
          idreparto: 3,
          idcanaleIn: 5,
          reclamiSedi: [],
        },
        aidFields: {},
      },
    );
    expect(forget).toHaveBeenCalledOnce();
  });

  const siteOne = { idreclamo: 7003, idreclamiSede: 91, idsede: 1 };
  const siteTwo = { idreclamo: 7003, idreclamiSede: 92, idsede: 2 };
  // This link carries a site as well, and must come back whole when invoice 5 is still chosen.
  const invoice = { idreclamo: 7003, idreclamiSede: 93, idsede: 8, idfattura: 5 };

  // The links follow the order of the form's choice: [6, 5] gives the new invoice first, then
  // stored link 93. An emptied field (null) drops all links, whereas an absent one keeps them.
  it.each<[string, Partial<TicketFormValue>, object[]]>([
    ['sites', { sedi: [2, 3] }, [siteTwo, { idreclamo: 0, idreclamiSede: 0, idsede: 3 }]],
    ['invoices', { fatture: [6, 5] }, [{ idreclamo: 0, idreclamiSede: 0, idsede: 0, idfattura: 6 }, invoice]],
    ['no site any more', { sedi: null }, []],
    ['what it was about, where the form does not ask', {}, [siteOne, siteTwo, invoice]],
  ])('changes a request that is about %s', async (_, value, links) => {
    const reclamo = {
      idreclamo: 7003,
      idanagrafica: 1001,
      idstep: 2,
      reclamiSedi: [siteOne, siteTwo, invoice],
    };
    // The stored request is at step 2, which matches `idStepPrev`, so the saved one is expected at
    // step 3 with state 6.
    const workflows = [{ idStepPrev: 2, idStepNext: 3, idStato: 6 }];
    await firstValueFrom(service.update(ticketWith({ reclamo, workflows }), params(value)));
    expect(post.mock.lastCall?.[0]).toMatch(/api\/v2\/tickets\/7003\?idAnagrafica=1001$/);
    expect(sent().reclamo).toMatchObject({
      idreclamo: 7003,
      idanagrafica: 1001,
      idstatoReclamo: 6,
      idstep: 3,
      reclamiSedi: links,
    });
  });

  // "DateTime" is recognised by its start, whatever the case of its letters.
  const date = { name: 'Dal', dataType: 'DateTime' };

  // Dates go out as clock time without a zone: 09:00 at +05:00 stays 09:00 and is not converted.
  // Month 2 of a Date is March. An empty date stays empty, and `Note` passes unchanged because it
  // has no definition. In the last case `Dal` is missing from the form, which only causes a
  // warning and adds no field.
  it.each<[string, Partial<TicketFormValue>, object]>([
    ['a day', { aidFields: { Dal: new Date(2026, 2, 5, 9) } }, { Dal: '2026-03-05T09:00:00' }],
    [
      'a time of another zone',
      { aidFields: { Dal: '2026-03-05T09:00:00+05:00' } },
      { Dal: '2026-03-05T09:00:00' },
    ],
    ['no day', { aidFields: { Dal: '', Note: 'x' } }, { Dal: '', Note: 'x' }],
    ['a form of its own', { specializedForm: { IBAN: 'IT60' } }, { IBAN: 'IT60' }],
  ])('sends the fields of a type: %s', async (_, value, aidFields) => {
    await firstValueFrom(service.create(ticketWith(null, [date]), params(value, { isDraft: true })));
    expect(sent().aidFields).toEqual(aidFields);
  });

  it('sends nothing if the body can not be made, and makes lists read again after a lost answer', async () => {
    // Reading the id of a missing `reclamo` throws in the factory. `update` itself gets past it
    // with `?.`, so the error arises on subscription and arrives as a rejection.
    const lost = ticketWith({ reclamo: undefined });
    await expect(firstValueFrom(service.update(lost, params()))).rejects.toThrow();
    // `forget` must not run either, since no request was sent that could have changed anything.
    expect([post, forget].flatMap(({ mock }) => mock.calls)).toEqual([]);
    post.mockReturnValue(throwError(() => new Error('lost')));
    await expect(firstValueFrom(service.create(ticketWith(null), params()))).rejects.toThrow('lost');
    // This one call belongs to the failed `create`, whose answer was lost although the server may
    // have saved.
    expect(forget).toHaveBeenCalledOnce();
  });
});
