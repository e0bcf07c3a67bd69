import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { provideStore } from '@ngrx/store';
import { Observable, Subject, defer, of, switchMap, throwError } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import { LookupService } from '@vesk-common/lookup';
import { FormConfigurationService } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/providers/form-configuration.service';
import { AidFieldDefinition, MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig, TicketSaveBody } from '@vesk-common/ticketing/models/reclamo';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { answerUploads } from '@vesk-common/uploader/testing/answer-uploads';
import { ValidazioneOtpDialogResult } from '@vesk-front/profilo/models/otp.models';
import { OfferedSubjects } from '@vesk-front/requests/services/offered-subjects.service';
import { ReclamiService } from '@vesk-front/requests/services/reclami.service';
import { ReclamoFormComponent } from './reclamo-form.component';

const ID = 7101;
const DRAFT = ReclamiStato.SalvatoWeb;
const refused = new HttpErrorResponse({ status: 400 });
const lost = new HttpErrorResponse({ status: 0 });

const stored = (reclamo: object = {}, isUpdatable = true) =>
  ({
    reclamo: {
      idreclamo: ID,
      idanagrafica: 1,
      idmotivoReclamo: 22,
      idstatoReclamo: DRAFT,
      idstep: null,
      motivoReclamo: 'Contatore',
      dettagli: 'Gira da solo',
      ...reclamo,
    },
    isUpdatable,
  }) as ReclamoResourceWithConfig;

/** A server with one request. `calls` lists what it was asked; each of the `failures` is its answer once. */
class Server {
  readonly calls: string[] = [];
  readonly failures: Partial<Record<string, unknown>> = {};
  kept: ReclamoResourceWithConfig | null = null;

  readonly getIdReclamo = () => this.answer('id', () => ID);
  readonly getReclamo = () => this.answer('read', () => this.kept);
  readonly createReclamo = (body: TicketSaveBody) => this.save('create', body);
  readonly updateReclamo = (body: TicketSaveBody) => this.save('update', body);

  readonly upload = async () => {
    this.calls.push('upload');
    return new Response('', { status: this.take('upload') ? 500 : 200 });
  };

  private save(name: string, body: TicketSaveBody): Observable<ReclamoResourceWithConfig> {
    const { reclamo, aidFields } = body;
    const keep = () => (this.kept = { ...stored(reclamo, reclamo.idstatoReclamo === DRAFT), aidFields });
    const arrives = this.failures[name] !== refused;
    return this.answer(`${name} ${reclamo.idstatoReclamo}`, keep, name, arrives);
  }

  private answer<T>(call: string, work: () => T, name = call, arrives = false): Observable<T> {
    return defer(() => {
      this.calls.push(call);
      const failure = this.take(name);
      if (failure && !arrives) {
        return throwError(() => failure);
      }
      const reply = work();
      return failure ? throwError(() => failure) : of(reply);
    });
  }

  private take(name: string): unknown {
    const failure = this.failures[name];
    delete this.failures[name];
    return failure;
  }
}

describe('the form of a request', () => {
  let server: Server;
  const openDialog = vi.fn();

  const open = async (config: MotiviReclamoConfig = {}, reclamoRes?: ReclamoResourceWithConfig) => {
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          auth: () => ({ anagrafica: { idAnagrafica: 1 }, user: { cellulare: '347' } }),
          moduli: () => ({ moduli: { 'fen-hvx-x-014': true } }),
        }),
        { provide: MatDialog, useValue: { open: openDialog } },
        { provide: LookupService, useValue: { getStatiReclamo: () => of([]), getTipiSede: () => of([]) } },
        { provide: OfferedSubjects, useValue: {} },
        { provide: DownloadFileService, useValue: { downloadFile: vi.fn() } },
        {
          provide: AuthHttpService,
          useValue: {
            switchMapToken: (use: (context: object) => unknown) => use({ options: {}, state: {} }),
          },
        },
        {
          provide: ReclamiService,
          useValue: Object.assign(server, {
            getUploadUrl: () => '/upload',
            getDownloadTokenUrl: () => '/token',
          }),
        },
      ],
    });
    return show(config, reclamoRes);
  };

  const show = async (
    config: MotiviReclamoConfig = {},
    reclamoRes?: ReclamoResourceWithConfig,
    applicationFieldDefinitions?: AidFieldDefinition[],
    motivoGuid?: string,
  ) => {
    server.kept ??= reclamoRes ?? null;
    const fixture = TestBed.createComponent(ReclamoFormComponent);
    const motiviReclamoConfig = {
      idMotivoReclamo: 22,
      idStatoReclamo: ReclamiStato.Aperto,
      maxNumeroSedi: 0,
      motiviReclamoDocumenti: [
        {
          idMotiviReclamoDocumenti: 8,
          descrizione: 'Documento',
          documentDefinition: { isUpload: true, fileExtensionAllowed: 'pdf' },
        },
      ],
      ...config,
    };
    const hand = (given?: ReclamoResourceWithConfig) => {
      fixture.componentRef.setInput('config', {
        motiviReclamoConfigResource: { motiviReclamoConfig, applicationFieldDefinitions },
        motivoReclamo: { idMotivoReclamo: 22, descrizione: 'Guasto', useFieldDefinition: true, motivoGuid },
      });
      fixture.componentRef.setInput('reclamoRes', given);
      return fixture.whenStable();
    };
    fixture.componentRef.setInput('asModal', true);
    await hand(reclamoRes);
    const page = fixture.nativeElement as HTMLElement;
    const button = (name: string) =>
      [...page.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === name);
    const type = (tag: string, text: string) => {
      const field = page.querySelector(`zel-reclamo-texts ${tag}`) as HTMLInputElement;
      field.value = text;
      field.dispatchEvent(new Event('input'));
    };
    if (!reclamoRes && !page.querySelector('textarea')?.value) {
      type('input', 'Contatore');
      type('textarea', 'Gira da solo');
    }
    return {
      close: () => fixture.destroy(),
      page,
      hand,
      type,
      attach: async (name: string) => {
        const picker = page.querySelector('input[type=file]') as HTMLInputElement;
        Object.defineProperty(picker, 'files', { value: [new File(['x'], name)], configurable: true });
        Object.defineProperty(picker, 'value', { value: '', writable: true });
        picker.dispatchEvent(new Event('change'));
        await fixture.whenStable();
      },
      /** Presses the button twice, as customers do, and waits for the outcome. */
      press: async (name: string, outcome: string) => {
        await fixture.whenStable();
        await vi.waitFor(() => expect(button(name)).toBeTruthy());
        server.calls.length = 0;
        button(name)?.click();
        button(name)?.click();
        await vi.waitFor(() => expect(page.textContent).toContain(outcome));
        return server.calls.filter((call) => call !== 'read');
      },
    };
  };

  beforeEach(() => {
    server = new Server();
    openDialog.mockReset();
    answerUploads(server.upload);
  });
  afterEach(() => vi.unstubAllGlobals());

  const SENT = 'Richiesta inviata!';
  const FAILED = 'Errore imprevisto';
  const atStep = stored({ idstatoReclamo: 1, idstep: 2 });

  it.each<[string, ReclamoResourceWithConfig | undefined, boolean, string, string[]]>([
    ['a new one', undefined, false, 'INVIA', ['id', 'create 1']],
    ['a new one with a file', undefined, true, 'INVIA', ['id', 'create 10', 'upload', 'update 1']],
    ['a new draft with a file', undefined, true, 'SALVA BOZZA', ['id', 'create 10', 'upload']],
    ['a draft', stored(), false, 'INVIA', ['update 1']],
    ['a draft with a file', stored(), true, 'INVIA', ['update 10', 'upload', 'update 1']],
    ['one that waits for documents', atStep, true, 'INVIA', ['upload', 'update 1']],
  ])('uploads files before the request is sent: %s', async (_, given, hasFile, name, calls) => {
    const { press, attach } = await open({}, given);
    if (hasFile) {
      await attach('a.pdf');
    }
    expect(await press(name, name === 'INVIA' ? SENT : 'BOZZA SALVATA!')).toEqual(calls);
  });

  it('rules of extra fields read 0 as the state of a new request', async () => {
    const field = {
      name: 'A',
      caption: 'Solo se nuova',
      customLayout: '{"hiddenFn":"idStatoReclamo !== 0"}',
    };
    (await open()).close();
    const texts = [await show({}, undefined, [field]), await show({}, stored(), [field])];
    expect(texts.map(({ page }) => page.textContent?.includes(field.caption))).toEqual([true, false]);
  });

  it('a request stays a draft while one of its files is refused, and the form keeps its values', async () => {
    const { page, press, attach } = await open();
    await attach('a.pdf');
    server.failures['upload'] = true;
    expect(await press('INVIA', FAILED)).toEqual(['id', 'create 10', 'upload']);
    expect(server.kept?.reclamo.idstatoReclamo).toBe(DRAFT);

    await press('RIPROVA', 'a.pdf');
    expect(page.querySelector('textarea')?.value).toBe('Gira da solo');
    expect(await press('INVIA', SENT)).toEqual(['update 10', 'upload', 'update 1']);
  });

  it('sends nothing while one of its files was changed after the customer chose it', async () => {
    const { page, press, attach } = await open();
    await attach('a.pdf');
    const read = vi.spyOn(Blob.prototype, 'arrayBuffer').mockRejectedValue(new DOMException());
    expect(await press('INVIA', 'sceglilo di nuovo')).toEqual([]);
    expect(await press('INVIA', 'sceglilo di nuovo')).toEqual([]);
    read.mockRestore();
    page.querySelector<HTMLElement>('[aria-label="Rimuovi documento a.pdf"]')?.click();
    await attach('a.pdf');
    expect(await press('INVIA', SENT)).toEqual(['id', 'create 10', 'upload', 'update 1']);
  });

  it.each<[string, string, unknown, string, string[]]>([
    ['a refused one is created again', 'create', refused, 'INVIA', ['create 1']],
    ['one whose answer was lost is not sent twice', 'create', lost, 'INVIA', []],
    ['one that was sent is not called a draft', 'create', lost, 'SALVA BOZZA', []],
    ['without an id nothing was sent', 'id', lost, 'INVIA', ['id', 'create 1']],
  ])('after a failure: %s', async (_, call, failure, name, calls) => {
    const { press } = await open();
    server.failures[call] = failure;
    await press('INVIA', FAILED);
    await press('RIPROVA', 'Nuova richiesta');
    expect(await press(name, SENT)).toEqual(calls);
  });

  it('sends words that were changed after a lost answer as a new request, if the first one had arrived', async () => {
    const { page, press, type } = await open();
    server.failures['create'] = lost;
    await press('INVIA', FAILED);
    expect(page.querySelector('zel-info-feedback-icon')?.textContent).toContain('Non sappiamo se');
    await press('RIPROVA', 'Nuova richiesta');
    type('textarea', 'Ora è fermo');
    expect(await press('INVIA', 'Richiesta già inviata')).toEqual([]);
    expect(server.kept?.reclamo.dettagli).toBe('Gira da solo');
    await press('NUOVA RICHIESTA', 'Nuova richiesta');
    expect(await press('INVIA', SENT)).toEqual(['id', 'create 1']);
    expect(server.kept?.reclamo.dettagli).toBe('Ora è fermo');
  });

  it('keeps the words for the next form of the same request, and shows them in no other one', async () => {
    const { page, hand, type, attach } = await open({}, stored());
    type('textarea', 'Non gira');
    await attach('a.pdf');
    await hand(stored({ dettagli: 'Gira ancora' }));
    expect(page.querySelector('textarea')?.value).toBe('Non gira');
    expect(page.textContent).toContain('Da scegliere di nuovo: a.pdf');

    await hand(stored({ idreclamo: 9, dettagli: 'Perde gas' }));
    expect(page.querySelector('textarea')?.value).toBe('Perde gas');
    expect(page.textContent).not.toContain('a.pdf');
  });

  it('a draft overwrites changes of another form, and later unsent words are there again', async () => {
    const first = await open({}, stored());
    first.type('textarea', 'Non gira');
    server.kept = stored({ dettagli: 'Gira di nuovo' });
    await first.press('SALVA BOZZA', 'BOZZA SALVATA!');
    expect(server.kept.reclamo.dettagli).toBe('Non gira');
    first.type('textarea', 'Non gira più');
    first.close();
    const { page } = await show({}, server.kept);
    expect(page.querySelector('textarea')?.value).toBe('Non gira più');
  });

  it('discards what was written into a draft that was sent elsewhere', async () => {
    const { press, type } = await open({}, stored());
    type('textarea', 'Non gira');
    server.kept = stored({ idstatoReclamo: ReclamiStato.Aperto }, false);
    expect(await press('SALVA BOZZA', 'era già arrivata')).toEqual([]);
    await press('ELIMINA', 'Testo eliminato');
    expect(server.kept.reclamo.dettagli).toBe('Gira da solo');
  });

  it('sends no automated request without the values of its specialized form', async () => {
    (await open()).close();
    const iban = TestBed.inject(QorFormBuilder).input('IT60', 'IBAN', { required: true });
    const formGroup = TestBed.inject(QorFormBuilder).group({ iban });
    vi.spyOn(TestBed.inject(FormConfigurationService), 'get').mockReturnValue({ title: '', formGroup });
    const reserved = new Subject<number>();
    Object.assign(server, { getIdReclamo: () => reserved });
    const { page, press } = await show({}, undefined, undefined, TicketGuid.ContiCorrenti);
    await press('INVIA', '…STO SALVANDO');
    await vi.waitFor(() => expect(reserved.observed).toBe(true));
    iban.setValue('');
    reserved.next(ID);
    await vi.waitFor(() => expect(page.textContent).toContain(FAILED));
    expect(server.kept).toBeNull();
  });

  it('does not send a draft while one of its documents is being deleted', async () => {
    const deleted = new Subject<void>();
    Object.assign(server, { delTicketDocumentUpload: () => deleted });
    const documentDefinitionLog = { documentDefinitionLogId: 91, userDocumentName: 'a.pdf' };
    const { page, press } = await open({}, {
      ...stored(),
      motiviReclamoDocumentiLog: [{ idMotiviReclamoDocumenti: 8, documentDefinitionLog }],
    } as ReclamoResourceWithConfig);
    page.querySelector<HTMLElement>('[aria-label="Rimuovi documento a.pdf"]')?.click();
    expect(await press('INVIA', 'attendi che finisca')).toEqual([]);
    deleted.next();
    expect(await press('INVIA', SENT)).toEqual(['update 1']);
  });

  it('discards a draft that the server no longer has', async () => {
    const { press } = await open({}, stored());
    server.failures['read'] = new HttpErrorResponse({ status: 404 });
    expect(await press('INVIA', 'Bozza non trovata')).toEqual([]);
    await press('ELIMINA', 'Testo eliminato');
  });

  it('the form of a draft begins with the words that were written after it was saved', async () => {
    const first = await open();
    await first.press('SALVA BOZZA', 'BOZZA SALVATA!');
    first.type('textarea', 'Non gira');
    first.close();
    const { page } = await show({}, server.kept!);
    expect(page.querySelector('textarea')?.value).toBe('Non gira');
  });

  it('the next form begins with the words that were written after a lost answer', async () => {
    const first = await open({}, stored());
    first.type('textarea', 'Non gira');
    server.failures['update'] = lost;
    await first.press('SALVA BOZZA', 'Guasto');
    await vi.waitFor(() => expect(openDialog).toHaveBeenCalledOnce());
    first.type('textarea', 'Non gira più');
    first.close();
    const { page } = await show({}, { ...server.kept!, aidFields: null });
    expect(page.querySelector('textarea')?.value).toBe('Non gira più');
    expect(openDialog).toHaveBeenCalledOnce();
  });

  it('a dialog that opens again begins with the unsent words, until they are sent', async () => {
    const first = await open();
    await first.attach('a.pdf');
    first.type('textarea', 'Ora è fermo');
    server.failures['upload'] = true;
    await first.press('INVIA', FAILED);
    first.close();

    const second = await show();
    expect(second.page.querySelector('textarea')?.value).toBe('Ora è fermo');
    expect(second.page.textContent).toContain('Da scegliere di nuovo: a.pdf');
    await second.attach('a.pdf');
    expect(await second.press('INVIA', SENT)).toEqual(['update 10', 'upload', 'update 1']);
    second.close();
    expect((await show()).page.querySelector('textarea')?.value).toBe('Gira da solo');
  });

  it('sends the request to the end after its dialog was closed', async () => {
    const { attach, press, close } = await open();
    await attach('a.pdf');
    const saved = new Subject<void>();
    const { createReclamo } = server;
    Object.assign(server, {
      createReclamo: (body: TicketSaveBody) => saved.pipe(switchMap(() => createReclamo(body))),
    });
    await press('INVIA', '…STO SALVANDO');
    await vi.waitFor(() => expect(saved.observed).toBe(true));
    close();
    saved.next();
    await vi.waitFor(() => expect(openDialog.mock.lastCall?.[1].data).toMatchObject({ header: SENT }));
    expect(server.kept?.reclamo.idstatoReclamo).toBe(ReclamiStato.Aperto);
    expect((await show()).page.querySelector('textarea')?.value).toBe('Gira da solo');
  });

  it('asks for a code once, and sends nothing without it', async () => {
    const { press } = await open({ otpRequired: true });
    const answer = (result: ValidazioneOtpDialogResult) =>
      openDialog.mockReturnValueOnce({ afterClosed: () => of(result) });
    answer(ValidazioneOtpDialogResult.Canceled);
    expect(await press('INVIA', 'Nuova richiesta')).toEqual([]);
    await vi.waitFor(() => expect(openDialog).toHaveBeenCalledTimes(1));

    answer(ValidazioneOtpDialogResult.Verified);
    server.failures['create'] = refused;
    await press('INVIA', FAILED);
    await press('RIPROVA', 'Nuova richiesta');
    await press('INVIA', SENT);
    expect(openDialog).toHaveBeenCalledTimes(2);
  });

  it('required documents have to be read before saving a draft, and uploaded before sending', async () => {
    const document = (id: number, isUpload: boolean) => ({
      idMotiviReclamoDocumenti: id,
      descrizione: isUpload ? 'Documento' : 'Modulo',
      obbligatorio: true,
      documentDefinition: { isUpload, fileExtensionAllowed: 'pdf' },
    });
    const { page, press, attach } = await open({
      motiviReclamoDocumenti: [document(7, false), document(8, true)],
    });
    const lacking = () => page.querySelector('.lacking mat-panel-title')?.textContent;
    expect(await press('SALVA BOZZA', 'Nuova richiesta')).toEqual([]);
    await vi.waitFor(() => expect(lacking()).toContain('Allegati'));
    page.querySelector<HTMLElement>('[aria-label="Scarica allegato Modulo"]')?.click();
    expect(await press('INVIA', 'Nuova richiesta')).toEqual([]);
    await vi.waitFor(() => expect(lacking()).toContain('Caricamenti'));
    await attach('a.txt');
    expect(page.textContent).toContain("Il formato del file che hai selezionato non e' valido.");
    await attach('a.pdf');
    await press('INVIA', SENT);
  });
});
