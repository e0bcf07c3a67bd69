/*
 * Tests the declaration form through its page: they type into fields, press buttons by their text,
 * and check the page and the mocked HTTP calls. The sites come from a mocked service, while the
 * chosen site goes through the real fornitura reducer. Each test calls `configure` first, because
 * the store must exist before a site is chosen, and then `open`. Several destroy the page and open
 * it again, to see which typed values survive.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Store, provideStore } from '@ngrx/store';
import { Subject, of, throwError } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { ChangedRecords } from '@vesk-common/graphql/changed-records';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { FornituraStore } from '@vesk-front/fornitura/store/fornitura.store';
import { ValidazioneOtpDialogResult } from '@vesk-front/profilo/models/otp.models';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { InserimentoDatiCatastaliComponent } from './inserimento-dati-catastali.component';

/**
 * Months count from 0, so 1 is February. The time 10:30 lets a test see that the start is cut to
 * midnight when it is sent.
 */
const declared = {
  iddichiarazione: 31,
  idstato: 0,
  dataDichiarazione: new Date(2026, 1, 9),
  validoDal: new Date(2026, 1, 1, 10, 30),
  foglio: '12',
  scala: 'B',
};
/**
 * One site without a declaration, one whose declaration can be corrected, and one that allows
 * neither a new declaration nor a correction.
 */
const sites = [
  { idsede: 1, descrizioneSede: 'Casa', dichiarazioneCatastale: null },
  { idsede: 2, descrizioneSede: 'Negozio', dichiarazioneCatastale: declared },
  {
    idsede: 3,
    descrizioneSede: 'Garage',
    dichiarazioneCatastale: { ...declared, idstato: 1, dataDichiarazione: new Date() },
  },
];
const shown = { visible: true };
/**
 * `particella` is required but hidden, and must not block saving. Fields without an entry are
 * hidden too.
 */
const fieldsConfig = {
  codComuneCatastale: shown,
  comuneCatastale: shown,
  foglio: { ...shown, required: true },
  particella: { visible: false, required: true },
};
/**
 * Status 0 is what HttpClient reports when no answer came, so the outcome is unknown. With 400 the
 * server has clearly refused.
 */
const refusal = (status: number) => throwError(() => new HttpErrorResponse({ status }));

describe('the form of a cadastral declaration', () => {
  const [get, post, put, openDialog, getSites] = [vi.fn(), vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  // Serves as `apollo.forget` and announces changed records. The injector is asked at the call,
  // because it isn't configured yet when this line runs.
  const forget = () => TestBed.inject(ChangedRecords).emit();
  let fixture: ComponentFixture<InserimentoDatiCatastaliComponent>;
  let page: HTMLElement;

  beforeEach(() => {
    localStorage.clear();
    // The reset also removes answers queued with `mockReturnValueOnce`, which one test could
    // otherwise leave to the next.
    [get, post, put, openDialog].forEach((call) => call.mockReset().mockReturnValue(of({ data: null })));
    getSites.mockReset().mockReturnValue(of(sites));
  });

  // The contact is a parameter because drafts belong to one contact.
  const configure = (config: object = {}, cellulare = '+39 333 1', idContatto = 1) =>
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          // These reducers return the same content whatever is dispatched; only the fornitura
          // state reacts to actions.
          auth: () => ({ anagrafica: { idAnagrafica: 1 }, user: { idAnagrafica: 1, idContatto, cellulare } }),
          config: () => ({ config }),
          moduli: () => ({ moduli: { 'fen-hvx-x-014': true } }),
          fornitura: createStateReducer(FornituraStore),
        }),
        { provide: AuthHttpService, useValue: { get, post, put, apollo: { forget } } },
        { provide: LookupService, useValue: {} },
        { provide: MatDialog, useValue: { open: openDialog } },
        { provide: SediService, useValue: { get: getSites } },
      ],
    });

  // Selects the site as another page does. The form follows the local selection.
  const choose = (idSede: number) => TestBed.inject(Store).dispatch(new UseFornitura({ idSede }, 'local'));

  const open = async (fields: object | null = fieldsConfig) => {
    fixture = TestBed.createComponent(InserimentoDatiCatastaliComponent);
    // Must be set before the first change detection, because `ngOnInit` reads the configuration
    // once.
    fixture.componentRef.setInput('fieldsConfig', fields);
    page = fixture.nativeElement;
    await fixture.whenStable();
  };

  // Comparing the start of the label ignores the suffix "(opzionale)" and keeps "Comune" apart
  // from "Codice Comune".
  const field = (label: string) =>
    [...page.querySelectorAll('mat-form-field')].find((one) =>
      one.querySelector('label')?.textContent?.trim().startsWith(label),
    );
  const input = (label: string) => field(label)?.querySelector('input') as HTMLInputElement;
  const type = async (label: string, text: string) => {
    input(label).value = text;
    // Setting the value by code fires no event, so both are sent by hand: `input` passes the text
    // on, `blur` marks the field as touched.
    input(label).dispatchEvent(new Event('input'));
    input(label).dispatchEvent(new Event('blur'));
    await fixture.whenStable();
  };
  // The trimmed text must match exactly. Without such a button nothing is clicked.
  const press = async (label: string) => {
    [...page.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === label)?.click();
    await fixture.whenStable();
  };

  it('a new declaration has all fields, also hidden ones', async () => {
    configure({ zelDefaultStatoDatoCatastale: 1 });
    choose(1);
    await open();
    // The configured state 1 appears as "Validato".
    expect(page.textContent).toMatch(/Valido Al\s*31\/12\/2050\s*Stato Dichiarazione\s*Validato/);
    await press('Crea dichiarazione catastale');
    // The empty Foglio stops the saving, since it is both visible and required.
    expect(page.textContent).toContain('Inserisci il foglio');
    expect(post).not.toHaveBeenCalled();

    await type('Foglio', '128');
    await press('Crea dichiarazione catastale');
    expect(page.textContent).toContain('Dichiarazione Catastale salvata!');
    const body = post.mock.lastCall?.[1];
    // Particella is hidden and TipoImmobile has no configuration, yet both are sent, as null.
    expect(body).toMatchObject({ IDSede: 1, Foglio: '128', Particella: null, TipoImmobile: null });
    expect(Object.keys(body)).toHaveLength(20);
  });

  it('has no data fields if the page binds null', async () => {
    configure();
    choose(1);
    // Null turns into an empty configuration, which hides all data fields but leaves the button.
    await open(null);
    expect(page.textContent).toContain('Crea dichiarazione catastale');
    expect(page.querySelectorAll('mat-form-field')).toHaveLength(0);
  });

  it('corrects a declaration that the retailer has not checked yet', async () => {
    configure();
    choose(2);
    await open();
    expect(page.textContent).toMatch(/Data Inserimento\s*09\/02\/2026\s*Valido Dal\s*01\/02\/2026/);
    await type('Foglio', '13');
    await press('Modifica dichiarazione catastale');
    // The start loses its time of day. Scala has no field on this page and still keeps its value,
    // because a correction takes over all values of the declaration.
    expect(put.mock.lastCall?.[1]).toMatchObject({
      IDSede: 2,
      IDDichiarazione: 31,
      Idstato: 0,
      ValidoDal: new Date(2026, 1, 1),
      Foglio: '13',
      Scala: 'B',
    });
  });

  it('keeps what was typed for each site until it is saved', async () => {
    configure();
    choose(1);
    await open();
    await type('Foglio', '128');
    // A global selection leaves the local site alone, so the form must not change.
    TestBed.inject(Store).dispatch(new UseFornitura({ idSede: 9 }, 'global'));
    await fixture.whenStable();
    expect(input('Foglio').value).toBe('128');

    choose(2);
    await fixture.whenStable();
    expect(input('Foglio').value).toBe('12');
    choose(3);
    await fixture.whenStable();
    // Site 3 is not among the sites that can be declared, so the form ends up without a site.
    expect(page.textContent).toContain('Non è possibile aggiungere o modificare la dichiarazione catastale');
    choose(1);
    fixture.destroy();
    await open();
    // The draft of site 1 has outlasted two other sites and the destroyed page.
    expect(input('Foglio').value).toBe('128');

    const answer = new Subject();
    post.mockReturnValue(answer);
    await press('Crea dichiarazione catastale');
    // The page is gone before the answer arrives. The draft must be dropped all the same, or the
    // saved text would come back as unsent.
    fixture.destroy();
    answer.next({ data: null });
    await open();
    expect(input('Foglio').value).toBe('');
  });

  it('sends nothing that was typed into a field which only another page shows', async () => {
    configure();
    choose(1);
    await open({ ...fieldsConfig, piano: shown });
    await type('Piano', '2');
    await type('Foglio', '128');
    fixture.destroy();
    await open();
    await press('Crea dichiarazione catastale');
    // The draft holds "2" for Piano, but this page doesn't show the field. The customer could
    // neither see nor correct it, so null is sent.
    expect(post.mock.lastCall?.[1]).toMatchObject({ Foglio: '128', Piano: null });
  });

  it('refuses a text that is too long also after the form was opened again', async () => {
    configure();
    choose(1);
    await open();
    await type('Foglio', '123456');
    fixture.destroy();
    await open();
    // The text comes back from the draft and not by typing, so a limit on typed texts alone would
    // let it through.
    expect(input('Foglio').value).toBe('123456');
    await press('Crea dichiarazione catastale');
    expect(post).not.toHaveBeenCalled();
  });

  it.each<[string, number, string]>([
    ['its customer', 1, '128'],
    ['nobody else', 2, ''],
  ])('keeps what was typed for %s', async (_, idContatto, shown) => {
    configure();
    choose(1);
    await open();
    await type('Foglio', '128');
    // A new test module loses all its services, so the draft can come back only from outside them.
    // The undefined below keeps the default phone number.
    TestBed.resetTestingModule();
    configure({}, undefined, idContatto);
    choose(1);
    await open();
    expect(input('Foglio').value).toBe(shown);
  });

  it('keeps the form after a refusal, and creates no second declaration after a lost answer', async () => {
    configure();
    choose(1);
    await open();
    await type('Foglio', '128');
    // The first attempt is refused, the second gets no answer.
    post.mockReturnValueOnce(refusal(400)).mockReturnValueOnce(refusal(0));
    await press('Crea dichiarazione catastale');
    expect(page.textContent).toContain('Il salvataggio della dichiarazione non è andato a buon fine');
    await press('Riprova');
    expect(input('Foglio').value).toBe('128');

    // The lost request did reach the server, so the sites now come with a declaration. The form
    // has to switch to correcting it, and the next press sends a PUT instead of a second POST.
    getSites.mockReturnValue(of([{ ...sites[0], dichiarazioneCatastale: { ...declared, foglio: '128' } }]));
    await press('Crea dichiarazione catastale');
    expect(page.textContent).toContain('Non sappiamo se la dichiarazione è stata salvata');
    await press('Riprova');
    expect(input('Foglio').value).toBe('128');
    await press('Modifica dichiarazione catastale');
    expect(put).toHaveBeenCalledOnce();
    expect(page.textContent).toContain('Dichiarazione Catastale salvata!');
  });

  it('forgets the unknown outcome of one site when another one is chosen', async () => {
    configure();
    choose(1);
    await open();
    await type('Foglio', '128');
    // A 500 leaves open whether the declaration was saved.
    post.mockReturnValue(refusal(500));
    await press('Crea dichiarazione catastale');
    expect(page.textContent).toContain('Non sappiamo se');
    await press('Riprova');
    choose(2);
    await fixture.whenStable();
    await type('Foglio', '13');
    put.mockReturnValue(refusal(400));
    await press('Modifica dichiarazione catastale');
    // Site 2 got a clear refusal. The open outcome of site 1 must not change its message.
    expect(page.textContent).toContain('Il salvataggio della dichiarazione non è andato a buon fine');
  });

  it('keeps no draft of a declaration that the server has', async () => {
    configure();
    choose(2);
    await open();
    await type('Foglio', '13');
    fixture.destroy();
    await open();
    // The typed "13" was never sent. For a declaration under correction no draft is kept, so the
    // server's "12" is back.
    expect(input('Foglio').value).toBe('12');
  });

  it('checks code and name of a town again when one of them is corrected', async () => {
    // Only F257 together with Modena is valid.
    get.mockImplementation((_, { params: { codiceComune, descrizioneComune } }) =>
      of({ data: { isValid: codiceComune === 'F257' && descrizioneComune === 'Modena' } }),
    );
    configure();
    choose(1);
    await open();
    const WRONG = 'Il comune non è coerente con la sede';
    const wrongFields = () =>
      ['Codice Comune', 'Comune'].filter((label) => field(label)?.textContent?.includes(WRONG));
    await type('Codice Comune', 'H501');
    await type('Comune', 'Roma');
    // The check is debounced, so the test polls. The error stands at both fields, because either
    // may be wrong.
    await vi.waitFor(() => expect(wrongFields()).toHaveLength(2));
    await type('Codice Comune', 'F257');
    // Waits until the corrected code has been sent, still with the wrong name, so that the name
    // alone has to trigger the last check.
    await vi.waitFor(() => expect(get.mock.lastCall?.[1].params.codiceComune).toBe('F257'));
    await type('Comune', 'Modena');
    // Correcting the name clears the error at the code as well.
    await vi.waitFor(() => expect(wrongFields()).toEqual([]));
  });

  it('saves once, and only with the code that came by SMS', async () => {
    configure({ zelOtpDatiCatastaliRequired: true, zelOtpDatiCatastaliMessage: 'Il codice è {otp}' });
    choose(2);
    await open();
    await type('Foglio', '13');
    // One dialog for each attempt: the first is cancelled, the second verified.
    const closed = [new Subject(), new Subject()];
    closed.forEach((dialog) => openDialog.mockReturnValueOnce({ afterClosed: () => dialog }));
    await press('Modifica dichiarazione catastale');
    await press('Modifica dichiarazione catastale');
    // The second press came while the dialog was open and must not open another.
    expect(openDialog).toHaveBeenCalledOnce();
    expect(openDialog.mock.lastCall?.[1].data).toEqual({
      phoneNumber: '+39 333 1',
      smsText: 'Il codice è {otp}',
      validationType: 'OtpNewDatiCatastali',
    });
    // Emits one result and then completes, as `afterClosed` of a real dialog does.
    closed[0].next(ValidazioneOtpDialogResult.Canceled);
    closed[0].complete();
    await fixture.whenStable();
    expect(put).not.toHaveBeenCalled();
    expect(input('Foglio').value).toBe('13');

    const answer = new Subject();
    put.mockReturnValue(answer);
    await press('Modifica dichiarazione catastale');
    closed[1].next(ValidazioneOtpDialogResult.Verified);
    closed[1].complete();
    await fixture.whenStable();
    // While the answer is outstanding, neither the button nor a submit event may send a second
    // request.
    await press('… MODIFICA IN CORSO');
    page.querySelector('form')?.dispatchEvent(new Event('submit'));
    answer.next({});
    expect(put).toHaveBeenCalledOnce();
  });
});
