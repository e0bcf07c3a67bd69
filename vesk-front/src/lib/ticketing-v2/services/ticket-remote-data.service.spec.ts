/*
 * Runs the remote data service against a fake AuthHttpService made of two shared mocks, `get` and
 * `post`, which are reset before each test. Replies are built from one small set of type settings,
 * and the tests look at what subscribers receive as well as at the address that was asked for. A
 * Subject plays a reply that is still on its way, so a test can subscribe several times before the
 * answer comes.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, Subject, firstValueFrom, of, throwError } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { TicketRemoteDataService } from './ticket-remote-data.service';

const motiviReclamoConfigResource = {
  motiviReclamoConfig: { idMotivoReclamo: 19 },
  motiviReclamoDynamicConfig: null,
  applicationFieldDefinitions: [],
};
const motiviReclamoConfigurable = { idMotivoReclamo: 19 };
const type = { motiviReclamoConfigResource, motiviReclamoConfigurable };

const get = vi.fn();
const post = vi.fn();

describe('TicketRemoteDataService', () => {
  let service: TicketRemoteDataService;

  beforeEach(() => {
    get.mockReset();
    post.mockReset();
    TestBed.configureTestingModule({ providers: [{ provide: AuthHttpService, useValue: { get, post } }] });
    service = TestBed.inject(TicketRemoteDataService);
  });
  afterEach(() => vi.restoreAllMocks());

  it('all subscribers share one call', async () => {
    const answer = new Subject<unknown>();
    get.mockReturnValue(answer);
    const ticket$ = service.get({ idMotiviReclamoConfig: 319 }, 1001, 0);
    // Both subscriptions are made before the Subject emits, as a Subject doesn't repeat a value
    // for those who come later.
    const both = Promise.all([firstValueFrom(ticket$), firstValueFrom(ticket$)]);
    answer.next({ data: { ...type, reclamoResourceWithConfig: null } });
    answer.complete();
    const [ticket, same] = await both;
    expect(ticket).toEqual({
      isCreation: true,
      ticketInformations: null,
      ticketSystemConfiguration: {
        aidFieldsDefinition: [],
        motiviReclamoConfig: { idMotivoReclamo: 19 },
        motiviReclamoDynamicConfig: null,
      },
      motivoReclamo: motiviReclamoConfigurable,
    });
    // The third read starts after the answer has completed, so it is served from the replayed
    // value and `get` still counts one call.
    expect([same, await firstValueFrom(ticket$)]).toEqual([ticket, ticket]);
    expect(get).toHaveBeenCalledExactlyOnceWith(
      expect.stringMatching(
        /api\/v2\/tickets\/new\?idMotiviReclamoConfig=319&idAnagrafica=1001&applicationId=Halvio$/,
      ),
    );
  });

  it.each([
    [{ idstatoReclamo: 10 }, true],
    [{ idstatoReclamo: 1 }, false],
    [undefined, false],
  ])('tells whether the stored request %o is a draft', async (reclamo, isDraft) => {
    const workflow = [{ idStepPrev: null, idStepNext: 1, idStato: 1 }];
    const reclamoResourceWithConfig = { reclamo, workflow };
    get.mockReturnValue(of({ data: { ...type, reclamoResourceWithConfig } }));
    // The reply holds no `isUpdatable`, so false is the default of `toTicketInformations`, and
    // `workflow` comes back under the name `workflows`.
    expect(await firstValueFrom(service.get(null, 1001, 7004))).toMatchObject({
      isCreation: false,
      ticketInformations: { isDraft, isUpdatable: false, workflows: workflow },
    });
    expect(get.mock.lastCall?.[0]).toMatch(/api\/v2\/tickets\/7004\?idAnagrafica=1001&applicationId=Halvio$/);
  });

  it('a reply without the settings of the form is a failure', async () => {
    get.mockReturnValue(of({ data: {} }));
    await expect(firstValueFrom(service.get(null, 1001, 0))).rejects.toThrow();
  });

  it('reserves one id for all documents, when the first is uploaded', async () => {
    vi.spyOn(console, 'info').mockImplementation(() => {});
    let reservations = 0;
    const answer = new Subject<unknown>();
    // `getForcedTicketId` calls `post` at once, so counting calls would prove nothing. This
    // Observable counts subscriptions instead: the first one is refused, later ones wait for
    // `answer`.
    post.mockReturnValue(
      new Observable((subscriber) => {
        reservations += 1;
        return (reservations === 1 ? throwError(() => new Error('refused')) : answer).subscribe(subscriber);
      }),
    );
    const state = service.getForcedTicketId();
    expect(reservations).toBe(0);
    await expect(firstValueFrom(state.ticketId$)).rejects.toThrow('refused');
    // A refused reservation must leave the state unused, otherwise the next upload could not try
    // again.
    expect([state.used, state.value]).toEqual([false, undefined]);

    const both = Promise.all([firstValueFrom(state.ticketId$), firstValueFrom(state.ticketId$)]);
    answer.next({ data: { ticketId: 471 } });
    expect([...(await both), await firstValueFrom(state.ticketId$)]).toEqual([471, 471, 471]);
    // Two reservations in all: the refused one, and one that the three later reads share.
    expect([state.used, state.value, reservations]).toEqual([true, 471, 2]);
  });

  it('gives the upload address of a document, and warns if an id is missing', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    // `idAnagrafica` is left out here, so its parameter stays empty and it alone is warned about.
    // The address is returned all the same.
    expect(service.getDocumentsUploadUrl(12, 471)).toMatch(
      /api\/v2\/tickets\/471\/documents\?documentDefinitionId=12&idAnagrafica=&isCreation=false$/,
    );
    expect(warn).toHaveBeenCalledExactlyOnceWith('idAnagrafica is not valid');
  });
});
