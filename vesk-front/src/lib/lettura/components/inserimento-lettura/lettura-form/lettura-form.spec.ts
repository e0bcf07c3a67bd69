/*
 * Drives the gas and electricity forms through their rendered page, with mocks in place of the
 * services and a clock that stands still. A test first sets what the meter lookup and the save
 * answer, then opens a form, which returns helpers that type, press and read by visible label. The
 * helpers that act wait until the page is stable, so expectations can follow directly. Time moves
 * when a test sets it, which matters for the gap between two submissions and for the change of
 * day.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { LOCALE_ID, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Observable, Subject, of, throwError } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { ConfigKeys } from '@vesk-common/config/store/config.models';
import { Utility } from '@vesk-common/enums/fornitura';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { FornituraLettura } from '../../../models/fornitura-lettura';
import { LetturaRefusal } from '../../../models/lettura-save-body';
import { LetturaService } from '../../../services/lettura.service';
import { InserimentoLetturaEnergiaFormComponent } from '../energia-form/inserimento-lettura-energia-form.component';
import { InserimentoLetturaGasFormComponent } from '../gas-form/inserimento-lettura-gas-form.component';

/**
 * Months count from 0, so this is 12 March 2026. The dates in the tests are chosen around it: the
 * window opens on the 8th, and the 13th is tomorrow.
 */
const TODAY = new Date(2026, 2, 12, 10, 30);
const READINGS_SERVICE = 'fen-hvx-g-051';
/**
 * Shows the meter's register beside the corrector's, but does not make it required.
 */
const BOTH = { zelLetturaCorrettoreMisuratoreEnabled: true };
const NOT_LESS = "Il valore è inferiore all'ultima lettura eseguita";

/**
 * The contract id follows from the site: supply(1) has 5001. The overrides are spread last, so
 * they win over the defaults.
 */
const supply = (idsede: number, more: Partial<FornituraLettura> = {}): FornituraLettura => ({
  idrigaContratto: 5000 + idsede,
  codUtility: Utility.GAS,
  idbanca: null,
  idcreditcard: null,
  idsede,
  indirizzo: 'VIA ROMA 1',
  localita: 'REGGIO',
  codicePunto: '03',
  canInsertLettura: true,
  tipoLettura: 3,
  finestraLetturaDal: new Date(2026, 2, 8),
  ...more,
});

/**
 * Five digits by default, so the highest value that can be entered is 99999.
 */
const gas = (correttore: number | null, cifreContatore = 5) =>
  of({ schedaTecnicaGasToday: { correttore, cifreContatore } });
/**
 * With null for the number of digits, the form sets no upper limit on the active register.
 */
const energia = (numeroFasce: number | null, numeroCifreAttiva: number | null = 5) =>
  of({ schedaTecnicaEeToday: { numeroFasce, numeroCifreAttiva } });
/**
 * The server's reasons travel in the body of an HTTP error with status 400, which the form reads
 * as error.errors and error.data.
 */
const refusal = (error: LetturaRefusal | null) =>
  throwError(() => new HttpErrorResponse({ status: 400, error }));

describe('the form for a new reading', () => {
  // The beforeEach does not reset this mock, so a test has to set its answer before it calls open.
  const sheets = vi.fn<(idsede: number) => Observable<unknown>>();
  // Stands in for the save methods of both gas and electricity, so calls can be counted the same
  // way for either form.
  const save = vi.fn<(lettura: object) => Observable<unknown>>();
  const forget = vi.fn();

  beforeEach(() => {
    // Only Date is faked. Real timers keep running, so waiting for a stable page still works,
    // while Date.now() stays the same until a test calls setSystemTime.
    vi.useFakeTimers({ now: TODAY, toFake: ['Date'] });
    save.mockReset().mockReturnValue(of(null));
    forget.mockReset();
  });
  afterEach(() => vi.useRealTimers());

  const open = async (
    type: Type<InserimentoLetturaGasFormComponent | InserimentoLetturaEnergiaFormComponent>,
    forniture = [supply(1)],
    config: ConfigKeys = {},
    moduli: ModuliKeys = {},
  ) => {
    // The store holds just the two slices that are given as parameters, each with a reducer that
    // returns a constant.
    TestBed.configureTestingModule({
      providers: [
        provideStore(
          { config: () => ({ config }), moduli: () => ({ moduli }) },
          { runtimeChecks: { strictStateImmutability: false, strictActionImmutability: false } },
        ),
        { provide: LOCALE_ID, useValue: 'it' },
        {
          provide: SediService,
          useValue: { getDettaglio: sheets },
        },
        { provide: LetturaService, useValue: { saveLetturaGas: save, saveLetturaEnergia: save } },
        { provide: AuthHttpService, useValue: { apollo: { forget } } },
      ],
    });
    const fixture = TestBed.createComponent(type);
    const submitted: unknown[] = [];
    // Subscribed before the first rendering, so that no emission is missed.
    fixture.componentInstance.submitted.subscribe((lettura) => submitted.push(lettura));
    // The supplies must be set before the first change detection, because ngOnInit reads them once
    // to choose a single open supply.
    fixture.componentRef.setInput('forniture', forniture);
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    const text = (element: Element | null | undefined) => element?.textContent?.trim() ?? '';
    const fields = () => [...page.querySelectorAll('mat-form-field')];
    // Finds a field by its exact label. A label that is not on the page makes the helper throw,
    // and so fails the test.
    const inputOf = (label: string) =>
      fields()
        .find((one) => text(one.querySelector('mat-label')) === label)!
        .querySelector('input')!;
    const settle = async (action: () => void) => {
      action();
      await fixture.whenStable();
    };
    return {
      form: fixture.componentInstance,
      submitted,
      settle,
      leave: () => fixture.destroy(),
      // textContent joins neighbouring elements without a space, which is why some expected
      // messages seem to run together.
      page: () => text(page),
      /** The labels of the registers. */
      asked: () => [...page.querySelectorAll('zel-register-field mat-label')].map(text),
      value: (label: string) => inputOf(label).value,
      type: (label: string, value: string) =>
        settle(() => {
          // Setting the value by script fires no event, so the input event is dispatched by hand
          // to make the form control take it over.
          const input = inputOf(label);
          input.value = value;
          input.dispatchEvent(new Event('input'));
        }),
      offer: (forniture: FornituraLettura[]) =>
        settle(() => fixture.componentRef.setInput('forniture', forniture)),
      choose: (fornitura: FornituraLettura) =>
        settle(() => {
          // The value comes first, because onFornituraChanged reads the selected supply, which is
          // derived from this control. Setting the control does not call the method by itself.
          fixture.componentInstance.fornitura.setValue(fornitura.idrigaContratto);
          fixture.componentInstance.onFornituraChanged();
        }),
      press: (name: string) =>
        settle(() => [...page.querySelectorAll('button')].find((one) => text(one) === name)!.click()),
      // Fields without an error are left out, so an empty object means that no field shows one.
      errors: () =>
        Object.fromEntries(
          fields()
            .map((field) => [text(field.querySelector('mat-label')), text(field.querySelector('mat-error'))])
            .filter(([, error]) => error),
        ),
    };
  };

  describe('for gas', () => {
    const Form = InserimentoLetturaGasFormComponent;
    const METER = 'Valore Contatore';
    const CORRECTOR = 'Valore Correttore';

    // The last two columns are the registers that are shown and those that are required. Without a
    // corrector, neither the setting nor the readings service brings up a second register.
    it.each<[string, number | null, ConfigKeys, ModuliKeys, string[], string[]]>([
      ['without corrector', 0, BOTH, { [READINGS_SERVICE]: true }, [METER], [METER]],
      ['not known to have one', null, {}, {}, [METER], [METER]],
      ['with corrector', 1, { zelLetturaMisuratoreRequired: true }, {}, [CORRECTOR], [CORRECTOR]],
      ['with both shown', 1, BOTH, {}, [CORRECTOR, METER], [CORRECTOR]],
      [
        'with both required',
        1,
        { ...BOTH, zelLetturaMisuratoreRequired: true },
        {},
        [CORRECTOR, METER],
        [CORRECTOR, METER],
      ],
      [
        'kept by the readings service',
        1,
        {},
        { [READINGS_SERVICE]: true },
        [CORRECTOR, METER],
        [CORRECTOR, METER],
      ],
    ])(
      'asks for the required values of a meter %s',
      async (_what, correttore, config, moduli, asked, required) => {
        sheets.mockReturnValue(gas(correttore));
        const view = await open(Form, [supply(1)], config, moduli);
        expect(view.asked()).toEqual(asked);
        // Sending the empty form reveals the required registers. An optional one is shown, but
        // gets no error.
        await view.press('INVIA');
        expect(Object.keys(view.errors())).toEqual(required);
        expect(save).not.toHaveBeenCalled();
      },
    );

    const DAY = 'Data lettura';
    // 100000 is one above the limit of five digits, 31 February does not exist, and 13 March is
    // tomorrow for the fixed clock.
    it.each([
      [METER, '100000', 'Il valore massimo di lettura inseribile è 99999'],
      [METER, '12.5', 'Il valore di lettura non è valido'],
      [METER, '55.125', 'Il valore di lettura non è valido'],
      [DAY, '31/02/2026', 'La data di lettura non è valida'],
      [DAY, '13/03/2026', 'La data di lettura non è valida'],
      [DAY, '', 'Inserisci la data di lettura'],
    ])('does not send with %s %s', async (label, value, message) => {
      sheets.mockReturnValue(gas(0));
      const view = await open(Form);
      // A valid reading is typed first, so the rows about the day fail for the day alone. The rows
      // about the meter overwrite it.
      await view.type(METER, '4331');
      await view.type(label, value);
      await view.press('INVIA');
      expect(view.errors()).toEqual({ [label]: message });
      expect(save).not.toHaveBeenCalled();
    });

    it('refuses equal values of meter and corrector, in any order', async () => {
      sheets.mockReturnValue(gas(1));
      const view = await open(Form, [supply(1)], BOTH);
      // The meter is typed last, yet the error belongs to the corrector.
      await view.type(CORRECTOR, '70');
      await view.type(METER, '70');
      await view.press('INVIA');
      expect(view.errors()).toEqual({
        [CORRECTOR]: 'Il valore deve essere diverso dalla lettura del contatore',
      });
      // Changing the meter alone must clear the error on the corrector, so the corrector has to be
      // checked again when the other value changes.
      await view.type(METER, '71');
      expect(view.errors()).toEqual({});
    });

    it('sends a reading once and keeps what was typed', async () => {
      sheets.mockReturnValue(gas(0));
      // A subject leaves the save open, so the state during sending can be seen.
      const reply = new Subject();
      save.mockReturnValue(reply);
      const view = await open(Form);
      await view.type(METER, '4331');
      await view.press('INVIA');
      expect(view.page()).toContain('…STO SALVANDO');
      // Submits the form directly while the first save is still running, without going through the
      // button.
      await view.settle(() => document.querySelector('form')!.requestSubmit());
      await view.settle(() => reply.next(null));
      await view.press('CHIUDI');
      // The clock has not moved since the first submission, so the gap is 0 ms and this press is
      // dropped.
      await view.press('INVIA');
      expect(save).toHaveBeenCalledTimes(1);
      // The round trip through JSON turns the date into its ISO string.
      expect(JSON.parse(JSON.stringify(view.submitted))).toEqual([
        {
          data: TODAY.toISOString(),
          idRigaContratto: 5001,
          idSede: 1,
          letturaContatore: 4331,
          sendNotifica: false,
          tipo: 3,
        },
      ]);
      // A gap of exactly 1000 ms is enough, because the form rejects only smaller ones.
      vi.setSystemTime(TODAY.getTime() + 1000);
      await view.press('INVIA');
      expect(save).toHaveBeenCalledTimes(2);
    });

    // A refusal that matches a visible field keeps the form open with INVIA. One that matches none
    // leads to the general failure. When two keys name the same register, the later one decides
    // the message, here NOT_LESS.
    it.each<[string, number, LetturaRefusal | null, Record<string, string>, string]>([
      [
        'the meter',
        0,
        { errors: { letturaInferiore: true } },
        { [METER]: "Il valore di lettura è inferiore all'ultima lettura eseguita" },
        'INVIA',
      ],
      [
        'the corrector',
        1,
        { errors: { letturaInferiore: true } },
        { [CORRECTOR]: "Il valore di lettura è inferiore all'ultima lettura eseguita" },
        'INVIA',
      ],
      [
        'the day, and twice of the meter',
        0,
        {
          errors: { dataNotValid: true, letturaContatoreNotValid: true, letturaInferioreMisuratoreWS: true },
        },
        { [DAY]: 'La data di lettura non è valida', [METER]: NOT_LESS },
        'INVIA',
      ],
      [
        'a field that is not there',
        0,
        { errors: { letturaCorrettoreNotValid: true } },
        {},
        'La lettura non è stata salvata',
      ],
      ['nothing', 0, null, {}, 'La lettura non è stata salvata'],
    ])('shows the error of a refusal that names %s', async (_what, correttore, error, errors, shown) => {
      sheets.mockReturnValue(gas(correttore));
      save.mockReturnValue(refusal(error));
      const view = await open(Form);
      await view.type(correttore ? CORRECTOR : METER, '12');
      await view.press('INVIA');
      expect(view.errors()).toEqual(errors);
      expect(view.page()).toContain(shown);
      expect(view.submitted).toEqual([]);

      // Moves past the gap between submissions, so that it cannot block the second try.
      vi.setSystemTime(TODAY.getTime() + 1000);
      save.mockReturnValue(of(null));
      if (shown !== 'INVIA') {
        await view.press('Riprova');
      }
      // The value was not changed, so an error that came from the server must not keep the same
      // reading from being sent again.
      await view.press('INVIA');
      expect(view.submitted.length).toBe(1);
    });

    it.each([
      [false, 'Non è stato possibile inviare la notificaLa lettura è comunque stata salvata'],
      [true, 'Lettura inserita'],
    ])('offers no other try after a reading was saved, notice sent: %s', async (notificaSent, told) => {
      sheets.mockReturnValue(gas(0));
      // The status is an error, but letturaSaved is true. The form then counts the reading as
      // saved, and notificaSent decides whether it reports a missing notice.
      save.mockReturnValue(refusal({ errors: { altro: true }, data: { letturaSaved: true, notificaSent } }));
      const view = await open(Form);
      await view.type(METER, '4331');
      await view.press('INVIA');
      expect(view.page()).toContain(told);
      expect(view.page()).not.toContain('Riprova');
      // The reading is emitted even if its notice could not be sent.
      expect(view.submitted.length).toBe(1);
    });

    it.each<[string, ConfigKeys, Date | null, boolean[]]>([
      ['in the window', {}, new Date(2026, 2, 8), [false, true, true, false]],
      ['without a first day', {}, null, [true, true, true, false]],
      [
        'on any day',
        { zelLetturaFuoriFinestraEnabled: true },
        new Date(2026, 2, 8),
        [true, true, true, false],
      ],
    ])('takes readings %s, but none of tomorrow', async (_when, config, finestraLetturaDal, offered) => {
      sheets.mockReturnValue(gas(0));
      const { form } = await open(Form, [supply(1, { finestraLetturaDal })], config);
      // Both ends belong to the window: the 8th at midnight equals the first day, and the 12th
      // lies before the end of today. The setting lifts the first day, but not the last.
      expect([7, 8, 12, 13].map((day) => form.dataFilter()(new Date(2026, 2, day)))).toEqual(offered);
    });

    it.each([
      ['the new day', null, '13/03/2026', new Date(2026, 2, 13, 9)],
      ['the day that was chosen', '10/03/2026', '10/03/2026', new Date(2026, 2, 10)],
    ])(
      'a form that is open overnight shows %s, and accepts both days',
      async (_what, chosen, shown, sent) => {
        sheets.mockReturnValue(gas(0));
        const view = await open(Form);
        if (chosen) {
          // Typing makes the control dirty, and the form renews the date only while it is
          // pristine.
          await view.type(DAY, chosen);
        }
        vi.setSystemTime(new Date(2026, 2, 13, 9));
        // Becoming visible again is the moment at which the page notices the new day.
        await view.settle(() => document.dispatchEvent(new Event('visibilitychange')));
        expect(view.value(DAY)).toBe(shown);
        expect([12, 13, 14].map((day) => view.form.dataFilter()(new Date(2026, 2, day)))).toEqual([
          true,
          true,
          false,
        ]);
        await view.type(METER, '4331');
        await view.press('INVIA');
        // A renewed date carries the time of the change, 9:00, while a typed one is midnight.
        expect(view.submitted).toMatchObject([{ data: sent }]);
      },
    );

    it('"Riprova" loads the meter again after a failure', async () => {
      // The two answers are used up in order: the first load fails, the second succeeds. The error
      // is caught inside the inner stream, so the stream of selections lives on and can load
      // again.
      sheets.mockReturnValueOnce(throwError(() => new Error('no answer')));
      sheets.mockReturnValueOnce(gas(0));
      const view = await open(Form);
      expect(view.page()).toContain('Si è verificato un errore inatteso');
      await view.press('Riprova');
      await view.type(METER, '4331');
      await view.press('INVIA');
      expect(view.submitted.length).toBe(1);
    });

    it('lists are read again also if the customer leaves before the answer', async () => {
      sheets.mockReturnValue(gas(0));
      const answer = new Subject();
      save.mockReturnValue(answer);
      const view = await open(Form);
      await view.type(METER, '4331');
      await view.press('INVIA');
      // Destroying the form must not cancel the save. The lists are forgotten when the save ends
      // and finds the component destroyed.
      view.leave();
      expect(forget).not.toHaveBeenCalled();
      answer.next(null);
      answer.complete();
      expect(forget).toHaveBeenCalledOnce();
    });

    it('the outcome of a reading is unknown after a lost answer, also if the next try is refused', async () => {
      sheets.mockReturnValue(gas(0));
      // Angular reports status 0 when no HTTP response was received, so the reading may or may not
      // be stored.
      save.mockReturnValue(throwError(() => new HttpErrorResponse({ status: 0, error: {} })));
      const view = await open(Form);
      await view.type(METER, '4331');
      await view.press('INVIA');
      expect(view.page()).toContain('Non sappiamo se la lettura è stata salvata');
      // The lists stay as they are while the outcome is on the page, and are forgotten once
      // "Riprova" leaves it.
      expect(forget).not.toHaveBeenCalled();
      await view.press('Riprova');
      expect(forget).toHaveBeenCalledOnce();

      // The first try may have been stored, and may be the reason for this refusal.
      save.mockReturnValue(refusal({ errors: { periodoChiuso: true } }));
      await view.press('INVIA');
      expect(view.page()).toContain('Non sappiamo se la lettura è stata salvata');
      expect(view.submitted).toEqual([]);
    });

    it('keeps the chosen supply while it is offered, and clears the form when it no longer is', async () => {
      sheets.mockReturnValue(gas(0));
      const view = await open(Form);
      await view.type(METER, '4331');
      // The first supply is a new object with the same contract id. The selection goes by id, so
      // the typed value stays while selected() already shows the new tipoLettura.
      await view.offer([supply(1, { tipoLettura: null }), supply(2)]);
      expect([view.form.selected()?.tipoLettura, view.form.form.value]).toEqual([
        null,
        expect.objectContaining({ fornitura: 5001, letturaContatore: 4331 }),
      ]);

      await view.press('INVIA');
      await view.press('CHIUDI');
      await view.offer([supply(2)]);
      // The one supply that is left is not chosen by itself, because that happens in ngOnInit
      // alone.
      expect(view.form.form.value).toMatchObject({ fornitura: null, letturaContatore: null });
      // Losing the supply also resets the gap between submissions, so it is the empty form that
      // stops this press.
      await view.press('INVIA');
      expect(save).toHaveBeenCalledTimes(1);
    });

    it('chooses the only supply if it is open, and loads its meter', async () => {
      const sheet = new Subject();
      sheets.mockReturnValue(sheet);
      // A single supply that takes no reading is not chosen in advance.
      const closed = await open(Form, [supply(1, { canInsertLettura: false })]);
      expect(closed.form.selected()).toBeNull();
      await closed.choose(supply(1));
      // The answer arrives but holds no gas sheet, and a value typed afterwards must not be saved.
      sheet.next({ schedaTecnicaGasToday: null });
      await closed.type(METER, '7');
      await closed.press('INVIA');
      expect(save).not.toHaveBeenCalled();
    });
  });

  describe('for electricity', () => {
    const Form = InserimentoLetturaEnergiaFormComponent;
    beforeEach(() => {
      // Gives every HTML element a fixed width, so the result does not depend on the layout of the
      // test page.
      vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(390);
    });

    const BANDS = ['Prima Fascia', 'Seconda Fascia', 'Terza Fascia'];

    it('shows the registers of the latest supply, and clears hidden ones', async () => {
      const late = new Subject();
      // Site 1 has three bands, site 2 answers when the test decides, and site 3 has one band and
      // no limit of digits.
      sheets.mockImplementation((idsede) =>
        idsede === 1 ? energia(3) : idsede === 2 ? late : energia(1, null),
      );
      const [three, slow, single] = [supply(1), supply(2), supply(3)];
      const view = await open(Form, [three, slow, single]);
      await view.choose(three);
      expect(view.asked()).toEqual(
        ['Attiva', 'Reattiva', 'Potenza'].flatMap((kind) => BANDS.map((band) => `${kind} ${band}`)),
      );
      // Too high for five digits. If it were kept after the register is hidden, it would show up
      // in the saved body below.
      await view.type('Attiva Prima Fascia', '100000');
      await view.choose(slow);
      await view.choose(single);
      // The answer for the second supply comes after the third was chosen. switchMap has dropped
      // that request, so the registers stay those of the single band.
      late.next({ schedaTecnicaEeToday: { numeroFasce: 3 } });
      expect(view.asked()).toEqual(['Attiva', 'Reattiva', 'Potenza']);

      await view.type('Attiva', '100000');
      await view.press('INVIA');
      // Twelve keys, three kinds by four bands, all null. With a single band the value goes to F4,
      // and F1 to F3 stay null.
      const empty = Object.fromEntries(
        ['Attiva', 'Reattiva', 'Potenza'].flatMap((kind) =>
          [1, 2, 3, 4].map((band) => [`Lettura${kind}F${band}`, null]),
        ),
      );
      expect(save.mock.lastCall).toEqual([
        {
          ...empty,
          data: TODAY,
          idRigaContratto: 5003,
          idSede: 3,
          numeroFasce: 1,
          LetturaAttivaF4: 100000,
          sendNotifica: false,
          tipo: 3,
        },
      ]);
    });

    it('refuses an optional value that is no number', async () => {
      sheets.mockReturnValue(energia(1));
      const view = await open(Form);
      await view.type('Attiva', '5001');
      // The register may be left empty, but what is typed in it must still be a number.
      await view.type('Reattiva', '50-01');
      await view.press('INVIA');
      expect(view.errors()).toEqual({ Reattiva: 'Il valore di lettura non è valido' });
      expect(save).not.toHaveBeenCalled();
    });

    it.each([
      ['letturaReattivaF2Inferiore', { 'Reattiva Seconda Fascia': NOT_LESS }],
      ['letturaAttivaF4Inferiore', {}],
    ])('shows the error for the refusal %s', async (key, errors) => {
      // An unknown number of bands is treated as three, so the form has no register for F4.
      sheets.mockReturnValue(energia(null));
      save.mockReturnValue(refusal({ errors: { [key]: true } }));
      const view = await open(Form);
      // The active registers are filled so that the form is sent at all and the refusal can
      // arrive.
      for (const band of BANDS) {
        await view.type(`Attiva ${band}`, '1');
      }
      await view.press('INVIA');
      expect(view.errors()).toEqual(errors);
      // F2 has a field that can carry the error. F4 has none here, so the general failure is shown
      // instead.
      expect(view.page().includes('La lettura non è stata salvata')).toBe(key.includes('F4'));
    });
  });
});
