/*
 * Tests the page for sending production forecasts through what it draws, with the services for
 * sites and forecasts replaced by mocks. A test sets the answer with the sites, opens the page
 * with some inputs, acts, and reads the texts and the `inert` flags. Subjects stand for checks and
 * requests that are still running, so the state in between can be looked at. The mocks are shared
 * by all tests, so calls are cleared where earlier ones would count.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { StoreModule } from '@ngrx/store';
import { Subject, of } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { PrevisioniProduzioneService } from '../../services/previsioni-produzione.service';
import { InvioPrevisioniFrameComponent } from './invio-previsioni-frame.component';
import { InvioPrevisioniProduzioneComponent } from './invio-previsioni-produzione.component';

/**
 * The code is built from the id, so `site(7)` can be recognised on the page as IT7.
 */
const site = (idsede: number) => ({ idsede, podpdr: `IT${idsede}` });

describe('forecasts of production', () => {
  const get = vi.fn();
  // A null result means no errors, so pasted text is valid unless a test puts another answer in
  // place.
  const check = vi.fn(() => of(null));
  const uploadForecastText = vi.fn();

  // The answer of `get` must be set before this call, because the sites are requested while the
  // page opens.
  async function open(inputs: Partial<Record<keyof InvioPrevisioniProduzioneComponent, unknown>>) {
    const auth = { user: { idAnagrafica: 1 }, anagrafica: { idAnagrafica: 1 } };
    // Provided under the production token, and reaches the frame through the `useExisting`
    // provider of the page.
    const service = {
      getFileUploader: () => ({ files: () => [] }),
      createUploadTextValidator: () => check,
      uploadForecastText,
    };
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({ auth: () => auth })],
      providers: [
        { provide: SediService, useValue: { get } },
        { provide: PrevisioniProduzioneService, useValue: service },
      ],
    });
    const fixture = TestBed.createComponent(InvioPrevisioniProduzioneComponent);
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    const textsOf = (selector: string) =>
      [...page.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
    return { fixture, page, textsOf };
  }

  // Each row holds the inputs, the expected tabs and the expected template types. With no switch
  // on, there is neither a tab nor a type.
  it.each([
    [{}, [], []],
    [{ tableTemplateEnabled: true }, ['Genera Template'], ['Template Tabellare']],
    [
      { columnTemplateEnabled: true, tableTemplateEnabled: true, fileUploadEnabled: true },
      ['Genera Template', 'Carica file'],
      ['Template Colonnare', 'Template Tabellare'],
    ],
  ])('can be sent in the ways that the page offers: %o', async (inputs, tabs, templates) => {
    get.mockReturnValue(of([site(7)]));
    const { textsOf } = await open(inputs);
    // The 1 is the anagrafica of the mocked session, the 5 is `TipoSede.Energia`, and the final
    // true comes from `isProduzione`.
    expect(get).toHaveBeenLastCalledWith([1], [5], expect.any(Array), null, true);
    expect(textsOf('[role=tab]')).toEqual(tabs);
    expect(textsOf('mat-radio-button')).toEqual(templates);
    // The first type on offer is preselected: the column one if there are both, and none if the
    // list is empty.
    expect(textsOf('.mat-mdc-radio-checked')).toEqual(templates.slice(0, 1));
  });

  it('can use a template whose switch comes late, and keep a type that the customer has chosen', async () => {
    get.mockReturnValue(of([site(7)]));
    const { fixture, page, textsOf } = await open({});
    // Flips one switch and returns the label of the radio button that is checked afterwards.
    const chosen = async (name: string, isEnabled: boolean) => {
      fixture.componentRef.setInput(name, isEnabled);
      await fixture.whenStable();
      return textsOf('.mat-mdc-radio-checked');
    };
    expect(await chosen('tableTemplateEnabled', true)).toEqual(['Template Tabellare']);
    expect(await chosen('columnTemplateEnabled', true)).toEqual(['Template Colonnare']);
    // Nothing was clicked so far, so the preselection has moved from table to column, and stays
    // there while the table switch goes off and on.
    expect(await chosen('tableTemplateEnabled', false)).toEqual(['Template Colonnare']);
    expect(await chosen('tableTemplateEnabled', true)).toEqual(['Template Colonnare']);
    // The column type is listed first, so index 1 is the table type. The click makes the control
    // dirty, and from then on the switches leave it alone.
    page.querySelectorAll<HTMLElement>('input[type=radio]')[1].click();
    expect(await chosen('columnTemplateEnabled', false)).toEqual(['Template Tabellare']);
    expect(await chosen('columnTemplateEnabled', true)).toEqual(['Template Tabellare']);
    expect(page.textContent).not.toContain('non è più disponibile');
  });

  // Each row holds the reply, the expected message, and the text that is left in the form. Success
  // empties the form. Status 400 is a clear refusal, while 0 and 500 leave it open whether the
  // forecast arrived, and in all three cases the text stays.
  it.each<[string, (answer: Subject<unknown>) => void, string, string | null]>([
    ['an answer', (answer) => answer.next({}), 'La previsione è stata caricata con successo.', null],
    ['a refusal', (answer) => answer.error({ status: 400 }), 'Il caricamento della previsione non è', 'IT8'],
    ['a cut connection', (answer) => answer.error({ status: 0 }), 'Non sappiamo se la previsione', 'IT8'],
    ['a fault of the server', (answer) => answer.error({ status: 500 }), 'Non sappiamo se', 'IT8'],
  ])(
    'are sent for the site for which they were checked, and end with %s',
    async (_case, reply, text, left) => {
      // Stays open until `reply` is called, so the page can be examined while it is sending.
      const answer = new Subject();
      uploadForecastText.mockReturnValue(answer);
      get.mockReturnValue(of([site(7), site(8)]));
      const { fixture, page } = await open({ pasteUploadEnabled: true });
      const frame = fixture.debugElement.query(By.directive(InvioPrevisioniFrameComponent)).componentInstance;
      const { idSedeForm, uploadTextForm }: Record<string, QorFormGroup> = frame;
      idSedeForm.setValue({ idSede: 8 });
      uploadTextForm.patchValue({ forecastText: 'IT8' });
      // Cleared, so that only a check caused by the change from site 8 to site 7 can satisfy the
      // expectation.
      check.mockClear();
      idSedeForm.setValue({ idSede: 7 });
      expect(check).toHaveBeenCalled();

      const siteCard = page.querySelector<HTMLElement>('mat-card')!;
      page.querySelector('form')!.requestSubmit();
      await fixture.whenStable();
      // The site can't be changed while the forecast is on its way.
      expect(siteCard.inert).toBe(true);
      // The first argument is the id of the site: 7, the current one, and not 8, for which the
      // text was first checked.
      expect(uploadForecastText.mock.lastCall?.[0]).toBe(7);
      reply(answer);
      await fixture.whenStable();
      expect(siteCard.inert).toBe(false);

      // Another site is chosen while the outcome is shown, which must go on naming IT7.
      idSedeForm.setValue({ idSede: 8 });
      await fixture.whenStable();
      const outcome = page.querySelector('zel-upload-form')!.textContent;
      expect(outcome).toContain(text);
      expect(outcome).toContain('POD/PDR: IT7');
      expect(uploadTextForm.getRawValue().forecastText, 'what can be sent again').toBe(left);
    },
  );

  it('are sent as they were when the button was pressed, or not at all', async () => {
    // Keeps the check of the pasted text pending after the button is pressed.
    const verdict = new Subject<null>();
    uploadForecastText.mockClear();
    get.mockReturnValue(of([site(7)]));
    const { fixture, page } = await open({ pasteUploadEnabled: true });
    const frame = fixture.debugElement.query(By.directive(InvioPrevisioniFrameComponent)).componentInstance;
    const { idSedeForm, uploadTextForm }: Record<string, QorFormGroup> = frame;
    idSedeForm.setValue({ idSede: 7 });
    check.mockReturnValue(verdict as never);
    // The text will pass its check, but 'anna' is no valid e-mail, so the form as a whole must
    // fail.
    uploadTextForm.patchValue({ forecastText: 'IT7', email: 'anna' });
    page.querySelector('form')!.requestSubmit();
    await fixture.whenStable();
    const email = page.querySelector('[type=email]')!;
    // The e-mail input counts as closed if a `div` around it is inert.
    const isClosed = () =>
      [...page.querySelectorAll('div')].some((part) => part.inert && part.contains(email));
    expect(isClosed()).toBe(true);

    verdict.next(null);
    // Angular expects the observable of an asynchronous validator to complete, so a value alone
    // isn't enough.
    verdict.complete();
    await fixture.whenStable();
    expect(isClosed()).toBe(false);
    expect(page.textContent).toContain('Inserisci una e-mail valida');
    // Correcting the e-mail later must not revive the earlier press: sending needs a new one.
    uploadTextForm.patchValue({ email: 'anna@example.it' });
    expect(uploadForecastText).not.toHaveBeenCalled();
  });

  // The first row expects the default message, the second the one of the page itself.
  it.each([
    ['', "Per l'anagrafica selezionata non sono presenti sedi"],
    ['Nessun impianto', 'Nessun impianto'],
  ])('need a site: "%s"', async (noSediMessage, text) => {
    get.mockReturnValue(of([]));
    const { page } = await open({ noSediMessage, fileUploadEnabled: true });
    expect(page.textContent).toContain(text);
    // The file upload is switched on, so the tabs are missing only because there is no site.
    expect(page.querySelector('mat-tab-group')).toBeNull();
  });
});
