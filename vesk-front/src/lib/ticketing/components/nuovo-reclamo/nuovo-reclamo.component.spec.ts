/*
 * Tests when the button for a new request is shown and what a click on it does. Each test calls
 * draw, which puts mocks in place of the services and the dialog, renders the component and
 * returns functions that look at the page afresh. The mocks are shared by the tests and reset
 * between them, so a test queues its own failures before the step that meets them.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Subject, defer, of, throwError } from 'rxjs';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { AnaService } from '@vesk-front/anagrafica/services/ana.service';
import { NuovoReclamoComponent } from './nuovo-reclamo.component';

const DELIVERY_CHANGE = { idMotivoReclamo: 31, motivoGuid: '40103d95-a888-4a53-84cd-f45c08dc242b' };
/**
 * A negative number gives a day in the past.
 */
const day = (days: number) => new Date(Date.now() + days * 86_400_000);

describe('the button for a new request', () => {
  const settings = vi.fn();
  const definition = vi.fn();
  const record = vi.fn();
  const open = vi.fn();

  async function draw(config: object | null, closed?: number[], valoreFlags?: number) {
    const resource = {
      motiviReclamoConfig: config,
      motiviReclamoDynamicConfig: { disabilitazioneAperturaTicketAnagrafica: closed },
    };
    // Sets only the standing answer: a failure that a test has queued with mockReturnValueOnce
    // before draw still comes first. A reset here, like the one for record, would drop it.
    settings.mockReturnValue(of({ data: resource }));
    record.mockReset().mockReturnValue(of(valoreFlags ? { fatturaDigitale: { valoreFlags } } : {}));
    TestBed.configureTestingModule({
      providers: [
        provideStore({ auth: () => ({ anagrafica: { idAnagrafica: 7 } }) }),
        {
          provide: MotiviReclamoService,
          useValue: {
            // defer asks the mock at each subscription, not at each call, so a second subscription
            // to the same observable gets the next answer.
            getMotivoReclamoConfig: () => defer(() => settings()),
            getMotivoReclamoDefinition: () => defer(() => definition()),
          },
        },
        { provide: AnaService, useValue: { get: record } },
        { provide: LazyDialog, useValue: { open } },
      ],
    });
    const fixture = TestBed.createComponent(NuovoReclamoComponent);
    fixture.componentRef.setInput('idMotiviReclamoConfig', 331);
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    // button is a function because the element can come and go between two renderings.
    return { page, button: () => page.querySelector('button'), settled: () => fixture.whenStable() };
  }

  beforeEach(() => {
    settings.mockReset();
    definition.mockReset().mockReturnValue(of({ data: DELIVERY_CHANGE }));
    open.mockReset();
  });

  // Each row has a name, the arguments of draw and whether the button is there. The last three
  // differ only in the flags of the customer: with [2] as the closed list, 2 hides the button,
  // while 1 or no flags at all leave it.
  it.each<[string, Parameters<typeof draw>, boolean]>([
    ['a type without settings', [null], false],
    ['a type that is over', [{ validoAl: day(-1) }], false],
    ['a type that comes', [{ validoDal: day(1) }], false],
    ['a type of these days', [{ validoDal: day(-1), validoAl: day(1) }], true],
    ['another delivery, closed to the customer', [{ idMotivoReclamo: 31 }, [2], 2], false],
    ['another delivery, closed to others', [{ idMotivoReclamo: 31 }, [2], 1], true],
    ['another delivery, for a customer without one', [{ idMotivoReclamo: 31 }, [2]], true],
  ])('%s', async (_, args, shows) => {
    expect(Boolean((await draw(...args)).button())).toBe(shows);
  });

  it('shows and hides when its type opens and closes, while the page is open', async () => {
    // Only Date is faked. Timers stay real, so that waiting for the component still works.
    vi.useFakeTimers({ toFake: ['Date'] });
    const hours = (count: number) => new Date(Date.now() + count * 3_600_000);
    const { button, settled } = await draw({ validoDal: hours(1), validoAl: hours(3) });
    const shown = [Boolean(button())];
    // Both times are computed before the loop starts, so they count from the same moment: 2 hours
    // lie between the opening at 1 and the end at 3, and 4 hours lie after it.
    for (const later of [hours(2), hours(4)]) {
      vi.setSystemTime(later);
      // A new system time sets off nothing by itself. The event acts as a customer who comes back
      // to the page.
      document.dispatchEvent(new Event('visibilitychange'));
      await settled();
      shown.push(Boolean(button()));
    }
    // Comes before the check, because a failed expect would leave the faked clock to the tests
    // that follow.
    vi.useRealTimers();
    expect(shown).toEqual([false, true, false]);
  });

  it('loads the customer record only while the type is open', async () => {
    // The closed list and the flags would make the record matter, but the type ended yesterday.
    await draw({ idMotivoReclamo: 31, validoAl: day(-1) }, [2], 2);
    expect(record).not.toHaveBeenCalled();
  });

  it('offers "Riprova" if the settings could not be loaded', async () => {
    // Holds for the first load only. The load after the click gets the settings that draw has set.
    settings.mockReturnValueOnce(throwError(() => new Error('refused')));
    const { page, button, settled } = await draw({ idMotivoReclamo: 31 });
    expect(button()?.textContent).toBe('Riprova');
    button()?.click();
    await settled();
    expect(page.textContent).toContain('Apri richiesta');
  });

  it('opens one dialog at a time, and shows an error if it can not', async () => {
    // Lets the test decide when the dialog closes.
    const closed = new Subject();
    open.mockResolvedValue({ afterClosed: () => closed });
    const { page, button, settled } = await draw({ idMotivoReclamo: 31 });
    const isLocked = () => button()?.getAttribute('aria-disabled') === 'true';
    // The first click fails while the definition is read: no dialog opens, an error is shown, and
    // the button is free for another try.
    definition.mockReturnValueOnce(throwError(() => new Error('refused')));
    button()?.click();
    await settled();
    expect([open.mock.calls.length, page.textContent]).toEqual([0, expect.stringContaining('errore')]);
    expect(isLocked()).toBe(false);

    // Stays empty only until the promise below is created: its executor runs at once and puts in
    // the function that resolves it. Until that is called, the dialog counts as still loading.
    let finishLoading = () => {};
    open.mockReturnValueOnce(
      new Promise((resolve) => (finishLoading = () => resolve({ afterClosed: () => closed }))),
    );
    button()?.click();
    // Comes while the first click is still at work and must not open a second dialog.
    button()?.click();
    await settled();
    expect(isLocked()).toBe(true);
    finishLoading();
    // The button is free as soon as the dialog is there, although closed has not emitted yet.
    await vi.waitFor(() => expect(isLocked()).toBe(false));
    expect(open).toHaveBeenCalledTimes(1);
    // toBe compares by identity: the dialog gets the very object that the service gave.
    expect(open.mock.calls[0][1].data.motivoReclamo).toBe(DELIVERY_CHANGE);
    closed.next(undefined);
    closed.complete();
    // The first dialog has closed without a result, so this click opens another, which makes two
    // calls in all.
    button()?.click();
    await settled();
    expect(open).toHaveBeenCalledTimes(2);
  });
});
