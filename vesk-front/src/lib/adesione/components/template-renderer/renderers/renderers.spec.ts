/*
 * Tests the renderers for buttons, files and the offer summary inside a form group, with a store
 * and a mock server. `draw` builds a form with one control and returns helpers that read its text,
 * find its buttons and take it away. Before each test the store receives an offer, and the actions
 * are recorded for `sent` to filter. The tests alternate between an event, such as a press, an
 * action or a server's answer, and `text`, which lets the effects of that event settle before it
 * reads the page.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Validators } from '@angular/forms';
import { MatDialog } from '@angular/material/dialog';
import { Action, ScannedActionsSubject, Store, provideStore } from '@ngrx/store';
import { BehaviorSubject, Subject } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlOptions } from '@qor/forms/form-control';
import { QorGroup } from '@qor/forms/group.component';
import { AdesioneConfig, AdesioneProdotto } from '@vesk-common/adesione/models/adesione';
import { OfferSummarySection } from '@vesk-common/adesione/models/contract-template';
import { TipoIndicizzazione } from '@vesk-common/adesione/models/prezzi-prodotto';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { DownloadEnd, DownloadFileBaseService } from '@vesk-common/downloads/download-file-base.service';
import { FileDownloadFailed } from '@vesk-common/downloads/download-file.actions';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { answerUploads } from '@vesk-common/uploader/testing/answer-uploads';
import { layoutElementFactories as layout } from '@vesk-contracts/helpers/layout-elements';
import { GatewayResult } from '@vesk-front/fatturazione/models/gateway-result';
import { AdesioneStorageKey } from '../../../models/storage-keys';
import { ContractUploads, FileUploadConfig } from '../../../services/contract-uploads.service';
import { ZelkDownloadFileService } from '../../../services/zelk-download-file.service';
import { ZelkStageAuthEnsurerService } from '../../../services/zelk-stage-auth-ensurer.service';
import * as actions from '../../../stores/adesione-store/adesione.actions';
import { AdesioneStore } from '../../../stores/adesione-store/adesione.store';
import { ActivateRecurringPaymentRenderer } from './activate-recurring-payment/activate-recurring-payment.renderer';
import { ButtonConfirmRenderer } from './button-confirm/button-confirm.renderer';
import { FileDownloadRenderer } from './file-download/file-download.renderer';
import { FileUploadRenderer } from './file-upload/file-upload.renderer';
import { OfferSummaryRenderer } from './offer-summary/offer-summary.renderer';

/**
 * The cast allows an offer with just the fields that these tests need. An empty `prodotto` has no
 * product ids, so no prices are requested for it.
 */
const offer = (prodotto: Partial<AdesioneProdotto> = {}, template = {}) =>
  new actions.LoadConfigSuccess({
    adesione: { idAdesione: 4, token: 'casa', adesioneProdotti: [prodotto], twinToken: 'altra' },
    template,
  } as unknown as AdesioneConfig);

/** `whenStable` would wait for answers that the spec gives later. */
async function settle() {
  // The first tick runs effects and draws, the timer lets waiting promise callbacks finish, and
  // the second tick draws what they changed.
  TestBed.tick();
  await new Promise((resolve) => setTimeout(resolve));
  TestBed.tick();
}

describe('the elements of a step that are no contract fields', () => {
  let dispatched: Action[];
  let server: HttpTestingController;
  // A real reload would end the test, so the page is an object with mocks. Its address has two
  // tokens, a blank written as a plus and a fragment, to show what a change of offer keeps.
  const page = {
    href: 'https://shop/adesione?a=1&token=casa&b=x+y&token=old#top',
    replaceState: vi.fn(),
    reload: vi.fn(),
  };

  const dispatch = (action: Action) => TestBed.inject(Store).dispatch(action);
  // Takes the action class itself and compares its static `type`.
  const sent = (type: { type: string }) => dispatched.filter((action) => action.type === type.type);

  async function draw(
    renderer: Type<unknown>,
    configuration: object,
    options: ControlOptions = {},
    label = 'Conferma',
  ) {
    const fb = TestBed.inject(QorFormBuilder);
    // The control starts as null, which the tests tell apart from the false of a withdrawn
    // confirmation or a refused card.
    const control = fb.control<unknown>(
      null,
      label,
      { configuration, controlComponent: renderer, controlReadonlyComponent: renderer },
      options,
    );
    const fixture = TestBed.createComponent(QorGroup);
    fixture.componentRef.setInput('group', fb.group({ control }));
    await settle();
    const element = fixture.nativeElement as HTMLElement;
    // Settles before it reads, so every call shows the result of the events before it. Texts of
    // neighbouring elements can run together, as in 'ProdottoGas Casa'.
    const text = async () => {
      await settle();
      return element.textContent.replace(/\s+/g, ' ').trim();
    };
    // Finds a button by its exact ARIA label or by a part of its text. Without a match the result
    // is undefined, and the click that follows throws.
    const button = (name: string) =>
      [...element.querySelectorAll('button')].find(
        (one) => one.ariaLabel === name || one.textContent.includes(name),
      )!;
    return { control, element, text, button, leave: () => fixture.destroy() };
  }

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        ...provideMockServer(),
        provideStore({ adesione: createStateReducer(AdesioneStore) }),
        ContractUploads,
        ZelkStageAuthEnsurerService,
        { provide: PageLocation, useValue: page },
      ],
    });
    server = TestBed.inject(HttpTestingController);
    dispatched = [];
    // Subscribes before the first offer is dispatched, so that action is recorded as well. This
    // subject emits after the reducers have run.
    TestBed.inject(ScannedActionsSubject).subscribe((action) => dispatched.push(action));
    dispatch(offer());
  });

  afterEach(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  describe('the offer summary', () => {
    const { Carica, ChangeAdesione, FrequenzaFatturazione, ProductName } = OfferSummarySection;
    const prices = { indicizzazione: TipoIndicizzazione.Fissa, prezzoSmc: 0.45 };

    it('shows the values that are known, and follows the contract', async () => {
      dispatch(offer({ idProdottoGAS: 41, idProdottoGASNavigation: { descrINFattura: 'Gas Casa' } }));
      const { text } = await draw(OfferSummaryRenderer, {
        showSections: [Carica, FrequenzaFatturazione, ProductName],
      });
      // The monthly charge and the billing period are enabled but have no value yet, so their rows
      // are left out. The unanswered price request adds no text.
      expect(await text()).toBe('ProdottoGas Casa');

      server
        .expectOne((call) => call.url.endsWith('lookup/frequenze-pagamento'))
        .flush([
          { id: 1, description: 'Mensile' },
          { id: 2, description: 'Bimestrale' },
        ]);
      dispatch(
        new actions.ModelValuePatch({ Custom: { taglia: '50' }, Pagamento: { IdPagamentoFrequenza: 2 } }),
      );
      expect(await text()).toContain('Carica mensile50 € al mesePeriodo di fatturazioneBimestrale');
      dispatch(new actions.ModelValuePatch({ Pagamento: { IdPagamentoFrequenza: 1 } }));
      // The capital letter matters: 'Mensile' is the lookup's text for id 1, while the label
      // 'Carica mensile' has a small one.
      expect(await text()).toContain('Mensile');
    });

    it('never shows the price of another product', async () => {
      dispatch(offer({ idProdottoGAS: 41 }));
      const { text } = await draw(OfferSummaryRenderer, {});
      // This request stays unanswered while the offer changes from product 41 to 42. It must be
      // cancelled, or its late answer could put the price of 41 into the new offer.
      const late = server.expectOne((call) => call.url.endsWith('product-prices/41'));
      dispatch(offer({ idProdottoGAS: 42 }));
      await text();
      expect(late.cancelled).toBe(true);
      server.expectOne((call) => call.url.endsWith('product-prices/42')).flush(prices);
      expect(await text()).toBe('Prezzo di listino0.45 €/mc');
      dispatch(offer({}));
      expect(await text()).toBe('');
    });

    it('tells that a price failed to load, and loads it again', async () => {
      dispatch(offer({ idProdottoGAS: 41 }));
      const { text, button } = await draw(OfferSummaryRenderer, {});
      // A function, because the retry sends a second request to the same address, and each call of
      // `expectOne` takes the one that is open at that moment.
      const answer = () => server.expectOne((call) => call.url.endsWith('product-prices/41'));
      expect(await text()).toBe('');
      answer().error(new ProgressEvent('error'));
      expect(await text()).toContain('I prezzi non si sono caricati');
      button('Riprova').click();
      await text();
      answer().flush(prices);
      expect(await text()).toBe('Prezzo di listino0.45 €/mc');
    });

    it("opens the twin offer with the customer's entries and the other parameters of the address", async () => {
      const settings = {
        Utente: { Username: {}, Password: {} },
        Pagamento: { Carica: { defaultValue: 50 }, IdPagamentoFrequenza: { hidden: true, defaultValue: 2 } },
        VociOpzionali: { VociEE: {} },
      };
      // Makes one field for each setting, so `Pagamento` gives the fields `Carica` and
      // `IdPagamentoFrequenza`. They all go into one row of a single step.
      const fields = Object.entries(settings).flatMap(([entity, ofEntity]) =>
        Object.keys(ofEntity).map((field) => layout.field({ entity, field })),
      );
      dispatch(offer({}, { layout: [layout.step([layout.section([layout.row(fields)])])], settings }));
      dispatch(new actions.SetExtraModel({ IdStage: 9, Token: 't' }));
      dispatch(
        new actions.ModelValuePatch({
          Utente: { Username: 'anna', Password: 'secret' },
          Pagamento: { Carica: 50, IdPagamentoFrequenza: 1, CartaDiCredito: 'T1' },
          AidRighe: { CodicePromozionale: 'CASA' },
          VociOpzionali: { VociEE: { 61: { opzionato: true } } },
          Custom: { taglia: '50' },
          downloads: { id1: true },
        }),
      );
      const { element } = await draw(OfferSummaryRenderer, { showSections: [ChangeAdesione] });
      element.querySelector('button')!.click();
      // The new token takes the place of the first one and the second is gone. The blank in `b` is
      // written as a plus again, and the fragment stays.
      expect(page.replaceState).toHaveBeenCalledWith('https://shop/adesione?a=1&token=altra&b=x+y#top');
      expect(page.reload).toHaveBeenCalledOnce();
      // The draft keeps the user name, the card and `Custom`, and the password becomes null.
      // `Carica`, which equals its default of 50, and the hidden frequency are left out, as are
      // the promotional code, the optional items and the downloads.
      expect(JSON.parse(sessionStorage.getItem(`${AdesioneStorageKey.Draft}-altra`)!)).toEqual({
        token: 'altra',
        stage: { IdStage: 9, Token: 't' },
        typed: {
          Utente: { Username: 'anna', Password: null },
          Pagamento: { CartaDiCredito: 'T1' },
          Custom: { taglia: '50' },
        },
      });
    });
  });

  describe('files that the customer uploads', () => {
    const upload = vi.fn<typeof fetch>();
    // Makes a new response for each call, because the body of a response can be read just once.
    const accepted = async () => new Response('{"idUploadLog":91,"userFileName":"carta.pdf"}');
    const stored = { idUploadLog: 5, userFileName: 'vecchia.pdf' };

    // Takes whatever requests for the list are open, be it none or several, where `expectOne`
    // would throw. Cancelled ones are filtered out, since flushing them throws.
    const lists = () =>
      server
        .match(({ method, url }) => method === 'GET' && url.endsWith('v1/retailer/casa/upload-zelk/id1'))
        .filter(({ cancelled }) => !cancelled);
    const answerList = (...files: object[]) => lists().forEach((call) => call.flush({ files }));

    async function drawUpload(config: Partial<FileUploadConfig> = {}) {
      const drawn = await draw(FileUploadRenderer, {
        id: 'id1',
        label: 'Documento',
        required: true,
        fileExtensionAllowed: ['PDF'],
        autoUpload: true,
        ...config,
      });
      // The browser does not let code assign a file's size or any list of files to a picker, so
      // both are defined as properties. `configurable` lets a later choice in the same test
      // replace the list.
      const choose = async (...files: [name: string, size?: number][]) => {
        const picker = drawn.element.querySelector('input')!;
        const value = files.map(([name, size = 1]) =>
          Object.defineProperty(new File(['x'], name), 'size', { value: size }),
        );
        Object.defineProperty(picker, 'files', { value, configurable: true });
        picker.dispatchEvent(new Event('change'));
        await settle();
      };
      return { ...drawn, choose };
    }

    beforeEach(() => {
      // Drops the behaviour that an earlier test gave the mock, such as a promise that stays open,
      // and makes success the default again.
      upload.mockReset().mockImplementation(accepted);
      answerUploads(upload);
    });

    it('are uploaded after the contract gets its stage, and then let the customer continue', async () => {
      const { control, text, choose } = await drawUpload();
      await choose(['carta.pdf']);
      expect(sent(actions.GenerateStageAuth)).toHaveLength(1);
      // Without a stage the file waits: an action has asked for the stage, but nothing has been
      // sent. Both errors hold, since no file is stored and one is pending.
      expect([control.errors, upload.mock.calls]).toEqual([{ required: true, uploading: true }, []]);
      expect(await text()).toContain('Caricamento del file in corso…');
      expect(await text()).not.toContain('Per continuare');
      control.markAsTouched();
      expect(await text()).toContain('Per continuare attendi la fine del caricamento.');

      // The stage releases the waiting upload. The slash in its token shows that the address must
      // carry it encoded, as `a%2Fb`.
      dispatch(new actions.SetExtraModel({ IdStage: 9, Token: 'a/b' }));
      // The upload passes through several promises, so the test polls for the valid control
      // instead of settling once.
      await vi.waitFor(() => expect(control.valid).toBe(true));
      expect(upload.mock.lastCall?.[0]).toMatch(/v1\/retailer\/casa\/upload-zelk\/id1\/send\?token=a%2Fb$/);
      expect(await text()).toContain('carta.pdf');
      expect(await text()).not.toContain('Per continuare');
      answerList({ idUploadLog: 91, userFileName: 'carta.pdf' });
      expect(await text()).not.toContain('Caricamento');
    });

    it('count as missing only when their list is not loading', async () => {
      const { control, text } = await drawUpload();
      control.markAsTouched();
      expect(await text()).toContain('devi caricare almeno un file');
      // Before the stage exists, the missing file is reported at once. The stage starts the
      // loading of the list, whose message takes over until the empty answer arrives.
      dispatch(new actions.SetExtraModel({ IdStage: 9, Token: 't' }));
      expect(await text()).toContain('attendi la fine del caricamento');
      answerList();
      expect(await text()).toContain('devi caricare almeno un file');
    });

    it.each<[string, () => void]>([
      ['is refused', () => upload.mockImplementationOnce(async () => new Response('', { status: 500 }))],
      ['is cut off', () => upload.mockRejectedValueOnce(new Error('offline'))],
    ])('can be sent again when the upload %s', async (_, fail) => {
      dispatch(new actions.SetExtraModel({ IdStage: 9, Token: 't' }));
      const { control, text, button, choose } = await drawUpload();
      lists().forEach((call) => call.flush(null));
      control.markAsTouched();
      expect(await text()).toContain('devi caricare almeno un file');
      // Both cases fail for a single call, so the retry below gets the default answer and
      // succeeds.
      fail();
      await choose(['carta.pdf']);
      expect(await text()).toContain('Il caricamento del file non è riuscito: riprova');
      expect(await text()).not.toContain('devi caricare almeno un file');
      // A failed upload gives `unsent` in place of `uploading`. The control is still `required`,
      // but the text about a missing file gives way to the one about the failure.
      expect(control.errors).toEqual({ required: true, unsent: true });
      button('Riprova a caricare carta.pdf').click();
      await vi.waitFor(() => expect(control.valid).toBe(true));
      expect(await text()).not.toContain('non è riuscito');
    });

    it('appear in the form when the upload ends after the customer left the step and returned', async () => {
      dispatch(new actions.SetExtraModel({ IdStage: 9, Token: 't' }));
      let arrive = (_: Response) => {};
      // The upload stays open until the test calls `arrive`, so it can end after the customer has
      // returned to the step.
      upload.mockReturnValue(new Promise((resolve) => (arrive = resolve)));
      const { choose, leave } = await drawUpload();
      answerList();
      await choose(['carta.pdf']);
      leave();

      // This is a new control and a new component. The running upload must reach them through the
      // shared `ContractUploads`, without being sent a second time.
      const { control, text } = await drawUpload();
      answerList();
      expect(await text()).toContain('Caricamento del file in corso…');
      arrive(await accepted());
      await vi.waitFor(() => expect(control.valid).toBe(true));
      expect(await text()).toContain('carta.pdf');
      expect(upload).toHaveBeenCalledOnce();
    });

    it('count as uploaded if the answer was lost but the server lists them', async () => {
      dispatch(new actions.SetExtraModel({ IdStage: 9, Token: 't' }));
      const { control, text, button, choose } = await drawUpload();
      answerList(stored);
      // Both uploads lose their answers. The list that follows has a new `carta.pdf`, so that one
      // counts as uploaded. It had a `vecchia.pdf` before, so the name proves nothing and that
      // upload stays failed, which keeps the control invalid.
      upload.mockRejectedValue(new Error('offline'));
      await choose(['carta.pdf'], ['vecchia.pdf']);
      answerList(stored, { idUploadLog: 91, userFileName: 'carta.pdf' });
      expect((await text()).match(/carta.pdf|vecchia.pdf|non è riuscito/g)).toEqual([
        'vecchia.pdf',
        'carta.pdf',
        'vecchia.pdf',
        'non è riuscito',
      ]);
      expect(control.valid).toBe(false);

      await choose(['a.txt']);
      expect(await text()).toContain('non è supportata');
      // Taking away the failed file also clears the refusal of `a.txt`.
      button('Togli vecchia.pdf').click();
      expect(await text()).not.toContain('non è supportata');
    });

    it('are refused with a reason, and running uploads count towards the limit', async () => {
      dispatch(new actions.SetExtraModel({ IdStage: 9, Token: 't' }));
      const { text, choose } = await drawUpload({ maxNumFile: 3, maxFileSize: 5 * 1024 ** 2 });
      answerList(stored, { ...stored, idUploadLog: 6 });
      upload.mockReturnValue(new Promise(() => {}));
      // Two stored files leave one place of three. `a.txt` has the wrong extension, and `b.pdf`
      // with 6,000,000 bytes is above the limit of 5 * 1024 ** 2 = 5,242,880. `c.pdf` has exactly
      // that size, so it passes and takes the last place while its upload runs. `d.PDF` is then
      // refused for the number of files, not for its capital letters.
      await choose(['a.txt'], ['b.pdf', 6_000_000], ['c.pdf', 5 * 1024 ** 2], ['d.PDF']);
      expect(await text()).toContain(
        "L'estensione TXT non è supportata" +
          'Il file è troppo grande per poter essere caricato. Seleziona un file non più grande di 5 MB.' +
          'Il campo può accettare fino a 3 file.',
      );
      expect(upload).toHaveBeenCalledOnce();
    });

    it('stay in the list until the server has deleted them', async () => {
      dispatch(new actions.SetExtraModel({ IdStage: 9, Token: 't' }));
      const { control, text, button, choose } = await drawUpload({ maxNumFile: 1 });
      lists().forEach((call) => call.error(new ProgressEvent('error')));
      // The first loading of the list has failed, and the browser's `online` event makes it load
      // again.
      window.dispatchEvent(new Event('online'));
      answerList(stored);
      await text();
      await choose(['nuova.pdf']);
      expect(await text()).toContain('Il campo può accettare fino a 1 file.');
      // Presses twice on purpose: `expectOne` throws if two deletions were sent.
      const deletion = async (status: number) => {
        button('Elimina vecchia.pdf').click();
        button('Elimina vecchia.pdf').click();
        server
          .expectOne((call) => call.url.endsWith('v1/retailer/casa/uploadlog/5'))
          .flush({}, { status, statusText: '' });
        return text();
      };
      // A 500 leaves open whether the file is gone, while a 400 means that it was not deleted. In
      // both cases the file stays listed and the control stays true.
      expect(await deletion(500)).toContain('vecchia.pdf Non sappiamo se il documento è stato eliminato');
      expect(await deletion(400)).toContain('vecchia.pdf Il documento non è stato eliminato, riprova');
      expect(control.value).toBe(true);
      // With the file gone there is room again, so the refusal of `nuova.pdf` disappears with it
      // and the control is back to `required`.
      expect(await deletion(200)).not.toMatch(/vecchia.pdf|Il campo può accettare/);
      expect(control.errors).toEqual({ required: true });
    });
  });

  it('a document counts as read after its download', async () => {
    // The test decides through this subject when and how the download ends.
    const ended = new Subject<DownloadEnd>();
    const downloadFile = vi.fn<DownloadFileBaseService['downloadFile']>(() => ended);
    vi.spyOn(TestBed.inject(ZelkDownloadFileService), 'downloadFile').mockImplementation(downloadFile);
    const { control, text, button } = await draw(FileDownloadRenderer, {
      id: 'id1',
      name: 'Condizioni.pdf',
      description: 'Da leggere',
      required: true,
    });
    expect(await text()).toBe('PDF Condizioni.pdf * Da leggere');
    button('Condizioni.pdf').click();
    expect(await text()).toBe('PDF Condizioni.pdf * Sto scaricando il file…');
    // Takes the arguments of the mocked call, so that the test can build the address and report a
    // failure by itself.
    const [, body, address, fail] = downloadFile.mock.lastCall!;
    expect(body).toMatchObject({ operationType: 'zelk-attachment-download', operationData: 'casa:id1' });
    expect(address!({ access_token: 'a/b' })).toMatch(
      /contracts\/tokens\/casa\/attachments\/id1\?token=a%2Fb$/,
    );

    // The mocked stream does not end with the failure, so the same press can go on to 'closed' and
    // 'delivered' below. Just the last of the three makes the control valid.
    fail!(null);
    expect(sent(FileDownloadFailed)).toHaveLength(1);
    expect(await text()).toContain('Per continuare devi scaricare il file.');
    // The customer closed the phone's browser before the download.
    ended.next('closed');
    expect(control.valid).toBe(false);
    ended.next('delivered');
    expect([control.value, control.valid, control.dirty]).toEqual([true, true, true]);
    expect(await text()).toContain('Da leggere');
  });

  it('a confirmation can be given once its button is enabled, and then withdrawn', async () => {
    // The `disabled` setting accepts a stream, so the button can be enabled while it is on the
    // page.
    const disabled = new BehaviorSubject(true);
    const { control, text, button } = await draw(
      ButtonConfirmRenderer,
      { disabled },
      { validators: Validators.requiredTrue, hint: 'Leggi prima' },
      'Ho letto',
    );
    const press = async () => {
      button('Conferma').click();
      return text();
    };
    // The press on the disabled button has no effect: the hint is still there and the value is
    // null.
    expect(await press()).toBe('Ho letto * Conferma Leggi prima');
    expect(control.value).toBeNull();

    disabled.next(false);
    await text();
    await press();
    expect([control.value, button('Conferma').ariaPressed]).toEqual([true, 'true']);
    // The second press writes false, which fails `requiredTrue`, and the dirty mark brings the
    // error in place of the hint.
    expect(await press()).toContain('Campo obbligatorio');
    expect([control.value, control.dirty]).toEqual([false, true]);
  });

  const answerRegistration = () =>
    server
      .expectOne((call) => call.url.endsWith('payment/register-credit-card'))
      .flush({ data: { creditCardRegistrationUrl: 'https://pay/card', postData: { a: 'b c' } } });

  it("the gateway's page stays closed after the customer has left the step", async () => {
    const open = vi.spyOn(TestBed.inject(MatDialog), 'open');
    const { button, leave } = await draw(ActivateRecurringPaymentRenderer, {});
    button('Conferma').click();
    leave();
    // Flushing a cancelled request would throw, so this also shows that the call goes on after the
    // customer has left. Its answer must not open a dialog over another step.
    answerRegistration();
    expect(open).not.toHaveBeenCalled();
  });

  // The last column is the expected value of the control. Null means that the result changes
  // nothing and no action is dispatched, true goes with one success and false with one failure.
  it.each<[string, Partial<GatewayResult> | undefined, boolean | null]>([
    ['registered', { esitoPagamento: '1', esito: 'OK' }, true],
    ['refused', { esitoPagamento: '0', esito: 'KO' }, false],
    ['not sure', { esitoPagamento: '1', esito: 'KO' }, false],
    ['cancelled by the customer', { esitoPagamento: '0', esito: null }, null],
    ['closed without a result', undefined, null],
  ])('a card is registered only if the gateway says so: %s', async (_, result, value) => {
    // Replaces the dialog, so the test closes it by emitting the gateway's result.
    const closed = new Subject<unknown>();
    const open = vi
      .spyOn(TestBed.inject(MatDialog), 'open')
      .mockReturnValue({ afterClosed: () => closed } as never);
    const { control, text, button } = await draw(
      ActivateRecurringPaymentRenderer,
      {},
      { validators: Validators.requiredTrue },
    );
    button('Conferma').click();
    server
      .expectOne((call) => call.url.endsWith('payment/register-credit-card'))
      .error(new ProgressEvent('error'));
    expect(await text()).toContain('non si è aperta, riprova');

    // The press after the failure starts a new call, and the third one, made while that call runs,
    // must not. `expectOne` in `answerRegistration` throws if it did.
    button('Conferma').click();
    expect(await text()).toContain('Sto aprendo la pagina');
    button('Conferma').click();
    answerRegistration();
    expect(open).toHaveBeenCalledOnce();
    // The fields of `postData` become parameters of the redirect page, with the blank of 'b c'
    // written as `%20`.
    expect(open.mock.lastCall?.[1]?.data).toMatch(
      /get-to-post-redirect\.html\?actionUrl=https:\/\/pay\/card&a=b%20c$/,
    );

    closed.next(result);
    expect(control.value).toBe(value);
    expect((await text()).includes('La carta è registrata')).toBe(value === true);
    // `Number` turns each comparison into a count of 0 or 1, so one assertion covers the cases
    // with an action and those without.
    expect([
      sent(actions.RegisterCreditCardSuccess).length,
      sent(actions.RegisterCreditCardFailure).length,
    ]).toEqual([Number(value === true), Number(value === false)]);
  });
});
