/*
 * Tests which of three things a customer gets to see: the opener or form, a message that the
 * period is closed, or a message that there is no supply for a reading. The helper create replaces
 * the services with stubs whose answers the tests release by hand, which lets them look at the
 * page before, between and after answers. Its result gives access to these answers, to the
 * selection and to the text on the page. Call settle or shown after a change, since effects and
 * loads do not run by themselves here.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { LOCALE_ID, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Observable, Subject, defer, of, take, throwError } from 'rxjs';
import { ChangedRecords } from '@vesk-common/graphql/changed-records';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { SupplySelection } from '@vesk-front/fornitura/store/fornitura.models';
import { getFornitura } from '@vesk-front/front-store-state';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { InserimentoLetturaTriggerComponent } from './inserimento-lettura-trigger.component';

const OPENER = 'Inserisci lettura';
const NO_SUPPLIES = 'Non è ancora possibile inserire una lettura.';
const CLOSED = 'Il periodo per inserire la lettura è chiuso.';

/**
 * A supply that accepts readings. The tests change one field at a time, so a different outcome can
 * be traced to that field.
 */
const open = { idrigaContratto: 5, codUtility: 'GAS', idmacroStato: 2, canInsertLettura: true };
const closed = { ...open, canInsertLettura: false };

/** Lets running loads and effects end. */
async function settle() {
  // The first tick runs the effects that start loads, the timeout lets waiting promises finish,
  // and the second tick renders what they brought.
  TestBed.tick();
  await new Promise((resolve) => setTimeout(resolve));
  TestBed.tick();
}

describe('the way to a new reading', () => {
  /** Compiles the forms before the first test, because that takes long. */
  beforeAll(() =>
    TestBed.configureTestingModule({ imports: [InserimentoLetturaTriggerComponent] }).compileComponents(),
  );

  const create = async (
    global: SupplySelection,
    isMobileApp = true,
    externalFornituraSelector = true,
    useModal = true,
    answer: Observable<unknown> = of(null),
  ) => {
    const fornitura = signal({ local: {}, global });
    // The open request per contract line. A key exists only after the component has subscribed, so
    // a test must let the page settle before it answers a new selection.
    const one: Record<number, Subject<unknown>> = {};
    const all = new Subject<unknown>();
    TestBed.configureTestingModule({
      imports: [InserimentoLetturaTriggerComponent],
      providers: [
        { provide: LOCALE_ID, useValue: 'it' },
        { provide: APP_CONFIG, useValue: { isMobileApp } },
        {
          provide: AuthHttpService,
          // Emits on the ChangedRecords that the injector also gives to other classes, so a call
          // to forget reaches whoever listens there.
          useFactory: (changes: ChangedRecords) => ({
            post: () => answer,
            apollo: { forget: () => changes.emit() },
          }),
          deps: [ChangedRecords],
        },
        { provide: SediService, useValue: { getDettaglio: () => of({ schedaTecnicaGasToday: {} }) } },
        {
          provide: ContrattiService,
          useValue: {
            // defer makes a new Subject for each subscription, so one[id] is the latest load and a
            // retry does not get the failed one. take(1) ends the load after its first answer.
            getDettaglio: (id: number) => defer(() => (one[id] = new Subject())).pipe(take(1)),
            getContratti: () => all,
          },
        },
        {
          provide: Store,
          useValue: {
            // Selectors other than getFornitura share this value. It has no moduli, so the gas
            // form sees no modules.
            selectSignal: (selector: unknown) =>
              selector === getFornitura ? fornitura : signal({ anagrafica: { idAnagrafica: 7 } }),
          },
        },
      ],
    });
    await TestBed.compileComponents();
    const fixture = TestBed.createComponent(InserimentoLetturaTriggerComponent);
    fixture.componentRef.setInput('externalFornituraSelector', externalFornituraSelector);
    fixture.componentRef.setInput('useModal', useModal);
    await settle();
    const page = fixture.nativeElement as HTMLElement;
    return {
      one,
      all,
      page,
      press: (name: string) =>
        [...page.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === name)!.click(),
      choose: (supply: SupplySelection) => fornitura.set({ local: {}, global: supply }),
      // Stands for the page in one string: "..." while the loading bars are there, otherwise the
      // trimmed text.
      shown: async () => {
        await settle();
        return page.querySelector('zel-loading-bars') ? '...' : page.textContent?.trim();
      },
    };
  };

  it.each<[string, object | undefined, string]>([
    ['is open', open, OPENER],
    ['is open, with 1 for true', { ...open, canInsertLettura: 1 }, OPENER],
    ['is closed', closed, CLOSED],
    ['has ended', { ...open, idmacroStato: 3 }, NO_SUPPLIES],
    ['is one for electricity', { ...open, codUtility: 'EE' }, NO_SUPPLIES],
    ['is not known', undefined, NO_SUPPLIES],
  ])('tells whether a reading can be sent for the selected supply, which %s', async (_what, row, shown) => {
    const view = await create({ idRigaContratto: 5, idSede: 1 });
    expect(await view.shown()).toBe('...');
    view.one[5].next(row);
    expect(await view.shown()).toBe(shown);
  });

  it.each<[string, SupplySelection, boolean, boolean, object[], string]>([
    ['nothing is chosen', {}, true, true, [closed, open], OPENER],
    ['nothing is chosen and all are closed', {}, false, true, [closed], NO_SUPPLIES],
    ['the page has no selector', { idRigaContratto: 5 }, true, false, [open], OPENER],
  ])('looks at all supplies if %s', async (_when, global, isMobileApp, selector, rows, shown) => {
    const view = await create(global, isMobileApp, selector);
    view.all.next(rows);
    expect(await view.shown()).toBe(shown);
  });

  it('makes no call for a site without a contract line', async () => {
    const view = await create({ idSede: 1 }, true, false);
    // The subject has no observer, which proves that the list of supplies was not even requested.
    expect([await view.shown(), view.all.observed]).toEqual([NO_SUPPLIES, false]);
  });

  it('shows the outcome of the latest selection, and "Riprova" loads it again', async () => {
    const view = await create({ idRigaContratto: 5 });
    view.one[5].error(new Error('refused'));
    expect(await view.shown()).toMatch(/^Si è verificato un errore inatteso\s*Riprova$/);
    view.press('Riprova');
    expect(await view.shown()).toBe('...');
    view.one[5].error(new Error('refused'));
    await view.shown();
    view.choose({ idRigaContratto: 6 });
    await view.shown();
    view.choose({ idRigaContratto: 7 });
    view.one[6].next(open);
    expect(await view.shown()).toBe('');
    view.one[7].next(closed);
    expect(await view.shown()).toBe(CLOSED);
  });

  it.each([
    ['Lettura inserita', 'CHIUDI', of(null)],
    ['La lettura non è stata salvata', 'Riprova', throwError(() => new HttpErrorResponse({ status: 400 }))],
  ])('a form on the page shows "%s" before its supply is no longer offered', async (told, close, answer) => {
    const view = await create({ idRigaContratto: 5 }, true, true, false, answer);
    view.one[5].next(open);
    await expect.poll(view.shown).toContain('Nuova lettura');
    const meter = view.page.querySelector<HTMLInputElement>('zel-register-field input')!;
    meter.value = '4331';
    // Setting the value from code fires no event, and Angular forms would not notice the number
    // without this one.
    meter.dispatchEvent(new Event('input'));
    view.press('INVIA');
    await expect.poll(view.shown).toContain(told);
    view.press(close);
    await view.shown();
    // Here one[5] is the subject of a second load. The first one lost its subscriber after its
    // answer, so the test passes only if the supply was loaded again once the message was closed.
    view.one[5].next(closed);
    expect(await view.shown()).toBe(CLOSED);
  });
});
