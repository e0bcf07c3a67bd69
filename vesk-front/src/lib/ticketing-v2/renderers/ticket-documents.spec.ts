import { TestBed } from '@angular/core/testing';
import { Observable, Subject, firstValueFrom, of, throwError, timer } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { QorGroup } from '@qor/forms/group.component';
import { answerUploads } from '@vesk-common/uploader/testing/answer-uploads';
import { uploadRefusal } from '@vesk-common/uploader/upload-refusal';
import { TicketDocumentsDownloadControl } from '@vesk-front/requests/models/ticket-documents-download.control';
import {
  TicketDocumentsUploadConfig,
  TicketDocumentsUploadControl,
} from '@vesk-front/requests/models/ticket-documents-upload.control';
import { ReclamoUploadsComponent } from '@vesk-front/ticketing/components/reclamo-form/panels/reclamo-uploads.component';
import { TicketDocumentsDownloadRenderer } from './ticket-documents-download.renderer';
import { TicketDocumentsUploadRenderer } from './ticket-documents-upload.renderer';

async function draw<C extends QorFormControl>(control: C) {
  const form = TestBed.inject(QorFormBuilder);
  const fixture = TestBed.createComponent(QorGroup);
  fixture.componentRef.setInput('group', form.group({ control }));
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const press = async (label: string) => {
    element.querySelector<HTMLElement>(`[aria-label="${label}"]`)!.click();
    await fixture.whenStable();
  };
  return { control, element, press, fixture };
}

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it.each([
  [undefined, '5 MB'],
  [5_000_000, '4,7 MB'],
  [200_000, '0,19 MB'],
  [5000, '4,8 kB'],
])('a document may have %s bytes, which is %s', (maxFileSize, size) => {
  expect(uploadRefusal('MaximumFileSizeExceeded', { maxFileSize })).toBe(
    `La dimensione del file non deve superare i ${size}`,
  );
});

describe('the documents of a request', () => {
  const server = vi.fn<typeof fetch>();
  const accepted = async () => new Response('{"data":{"id":91,"name":"carta.pdf"}}');
  const stored = { documentId: 5, uploaderId: 8, description: 'vecchia.pdf' };

  const listed = (documentDefinitionLogId: number, userDocumentName: string) => ({
    idMotiviReclamoDocumenti: 8,
    documentDefinitionLog: { documentDefinitionLogId, userDocumentName },
  });

  async function drawUploads(maxNumFile?: number, more: Partial<TicketDocumentsUploadConfig> = {}) {
    const kind = {
      idMotiviReclamoDocumenti: 8,
      descrizione: 'Carta',
      obbligatorio: true,
      documentDefinition: { isUpload: true, fileExtensionAllowed: 'pdf', maxNumFile },
    };
    const drawn = await draw(
      new TicketDocumentsUploadControl({
        label: 'Caricamenti',
        component: TicketDocumentsUploadRenderer,
        documents: [kind],
        uploadedDocuments: [],
        textOf: uploadRefusal,
        uploadUrl$: () => of('/documents'),
        transform: ({ data }: { data: { id: number; name: string } }) => ({
          documentId: data.id,
          description: data.name,
        }),
        authTokenFactory: () => of('Bearer abc'),
        onDownload: () => of(true),
        onDelete: () => of(undefined),
        list: () => of([]),
        ...more,
      }),
    );
    const choose = async (name: string) => {
      const picker = drawn.element.querySelector('input')!;
      Object.defineProperty(picker, 'files', { value: [new File(['x'], name)], configurable: true });
      picker.dispatchEvent(new Event('change'));
      await drawn.fixture.whenStable();
    };
    return { ...drawn, choose };
  }

  beforeEach(() => {
    server.mockReset().mockImplementation(accepted);
    answerUploads(server);
  });

  it('uploads a file as soon as it is chosen, and is valid then', async () => {
    const { control, element, choose } = await drawUploads();
    expect(control.errors).toEqual({ missingUploads: true });
    await choose('carta.pdf');
    await vi.waitFor(() => expect(control.valid).toBe(true));
    expect(control.value).toEqual([{ documentId: 91, uploaderId: 8, description: 'carta.pdf' }]);
    expect(element.textContent).toContain('carta.pdf');
  });

  it.each([
    ['app', TicketDocumentsUploadRenderer],
    ['web page', ReclamoUploadsComponent],
  ])(
    'the upload symbol of the %s opens its own file picker, though another form has one with the same id',
    async (_, component) => {
      const { element } = await drawUploads(undefined, { component });
      const picker = element.querySelector('input')!;
      const other = picker.cloneNode() as HTMLInputElement;
      document.body.prepend(other);
      const opened = vi.fn();
      picker.addEventListener('click', opened);
      element.querySelector('label')!.click();
      expect(opened).toHaveBeenCalledOnce();
      other.remove();
    },
  );

  const unreachable = throwError(() => new Error('offline'));
  const firstFails = (good: Observable<string>) => {
    const answers = [unreachable, good];
    return new Observable<string>((subscriber) => (answers.shift() ?? good).subscribe(subscriber));
  };

  it.each<[string, () => Parameters<typeof drawUploads>]>([
    [
      'the server refuses it',
      () => {
        server.mockImplementationOnce(async () => new Response('', { status: 500 }));
        return [];
      },
    ],
    [
      'the server answers with something else',
      () => {
        vi.spyOn(console, 'warn').mockImplementation(() => {});
        server.mockImplementationOnce(async () => new Response('<html>'));
        return [];
      },
    ],
    [
      'no id could be reserved',
      () => {
        const url$ = firstFails(of('/documents'));
        return [undefined, { uploadUrl$: () => url$ }];
      },
    ],
    [
      'the session could not be renewed',
      () => {
        const token$ = firstFails(of('Bearer abc'));
        return [undefined, { authTokenFactory: () => token$ }];
      },
    ],
  ])('shows a failed upload and keeps the file for another try: %s', async (_, failure) => {
    const { control, element, choose, press } = await drawUploads(...failure());
    await choose('carta.pdf');
    await vi.waitFor(() => expect(element.textContent).toContain('Il caricamento del file non è riuscito'));
    expect(control.errors).toMatchObject({ uploadingQueue: true });

    await press('Riprova a caricare carta.pdf');
    await vi.waitFor(() => expect(control.valid).toBe(true));
    expect(element.textContent).not.toContain('non è riuscito');
  });

  it('asks for a failed file again that was changed meanwhile', async () => {
    const { control, element, choose, press } = await drawUploads();
    server.mockImplementationOnce(async () => new Response('', { status: 500 }));
    await choose('carta.pdf');
    await vi.waitFor(() => expect(element.textContent).toContain('Il caricamento del file non è riuscito'));
    vi.spyOn(Blob.prototype, 'arrayBuffer').mockRejectedValue(new DOMException());
    await press('Riprova a caricare carta.pdf');
    await vi.waitFor(() => expect(element.textContent).toContain('sceglilo di nuovo'));
    expect(server).toHaveBeenCalledOnce();
    await press('Elimina documento carta.pdf');
    expect(element.textContent).toContain('carta.pdf Eliminato');
    expect(control.errors).toEqual({ missingUploads: true });
  });

  it('names the files to choose again, until the customer has chosen as many', async () => {
    const { control, element, choose, press, fixture } = await drawUploads();
    const missing = { 8: ['foto.pdf', 'carta.pdf'] };
    control.restore({ uploaded: [stored], missing }, true);
    await fixture.whenStable();
    expect(element.textContent).toContain('Da scegliere di nuovo: foto.pdf, carta.pdf');
    expect(control.unsentDocuments()).toEqual({ uploaded: [stored], missing });

    server.mockImplementationOnce(async () => new Response('', { status: 500 }));
    await choose('carta.pdf');
    await vi.waitFor(() => expect(element.textContent).toContain('Il caricamento del file non è riuscito'));
    await press('Riprova a caricare carta.pdf');
    await vi.waitFor(() => expect(control.unsentDocuments().missing).toEqual({ 8: ['foto.pdf'] }));
    expect(element.textContent).toContain('Da scegliere di nuovo: foto.pdf');

    await choose('nuova foto.pdf');
    await vi.waitFor(() => expect(control.unsentDocuments().missing).toEqual({ 8: [] }));
    expect(element.textContent).not.toContain('Da scegliere di nuovo');
  });

  it('counts waiting files too, and says why a further one is refused', async () => {
    const { element, choose } = await drawUploads(2, {
      uploadUrl$: () => new Subject(),
      uploadedDocuments: [stored],
    });
    await choose('due.pdf');
    expect(element.querySelector('[role=alert]')).toBeNull();
    await choose('tre.pdf');
    expect(element.textContent).toContain('Puoi caricare al massimo 2 files');
    await choose('tre.doc');
    expect(element.textContent).toContain('Il formato del file non è tra quelli consentiti');
    expect(server).not.toHaveBeenCalled();
  });

  it('uploads another file after one was removed before it was sent', async () => {
    const { control, element, choose, press } = await drawUploads(1);
    server.mockImplementationOnce(
      (_, request) =>
        new Promise((_, reject) => request!.signal!.addEventListener('abort', () => reject(new Error()))),
    );
    await choose('ferma.pdf');
    await vi.waitFor(() => expect(server).toHaveBeenCalled());
    await press('Elimina documento ferma.pdf');
    await vi.waitFor(() => expect(control.errors).toEqual({ missingUploads: true }));

    server.mockImplementationOnce(async () => new Response('', { status: 500 }));
    await choose('rotta.pdf');
    await vi.waitFor(() => expect(element.textContent).toContain('Il caricamento del file non è riuscito'));
    await choose('carta.pdf');
    await vi.waitFor(() => expect(control.valid).toBe(true));
    expect(element.textContent).not.toContain('rotta.pdf');
  });

  it('deletes a file on the server if the customer pressed its bin before the upload was answered', async () => {
    const onDelete = vi.fn(() => timer(10));
    const { control, element, choose, press } = await drawUploads(undefined, { onDelete });
    const answer = new Subject<Response>();
    answerUploads(() => firstValueFrom(answer), true);
    await choose('carta.pdf');
    await vi.waitFor(() => expect(answer.observed).toBe(true));
    await press('Elimina documento carta.pdf');
    expect(element.textContent).toContain('carta.pdf Eliminazione in corso...');
    expect(control.errors).toMatchObject({ uploadingQueue: true });
    answer.next(await accepted());
    await vi.waitFor(() => expect(element.textContent).toContain('carta.pdf Eliminato'));
    expect(onDelete).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ documentId: 91 }));
    expect([control.value, control.errors]).toEqual([[], { missingUploads: true }]);
  });

  it('keeps a file that is uploaded again after the customer pressed its bin and the upload failed', async () => {
    const { control, element, choose, press } = await drawUploads();
    const failed = new Subject<Response>();
    const answers = [firstValueFrom(failed), accepted()];
    answerUploads(() => answers.shift()!, true);
    await choose('carta.pdf');
    await vi.waitFor(() => expect(answers).toHaveLength(1));
    await press('Elimina documento carta.pdf');
    failed.next(new Response('', { status: 500 }));
    await vi.waitFor(() => expect(element.textContent).toContain('Il caricamento del file non è riuscito'));
    await press('Riprova a caricare carta.pdf');
    await vi.waitFor(() => expect(control.valid).toBe(true));
    expect(control.value).toHaveLength(1);
  });

  it('shows why a file was refused or failed until the next choice', async () => {
    const { control, element, choose, press } = await drawUploads(2);
    await choose('carta.doc');
    expect(element.textContent).toContain('Il formato del file non è tra quelli consentiti');
    server.mockImplementationOnce(async () => new Response('', { status: 500 }));
    await choose('carta.pdf');
    await vi.waitFor(() => expect(element.textContent).toContain('Il caricamento del file non è riuscito'));
    expect(element.textContent).not.toContain('Il formato del file');
    await choose('carta.pdf');
    await vi.waitFor(() => expect(control.valid).toBe(true));

    server.mockImplementationOnce(() => new Promise(() => {}));
    await choose('due.pdf');
    await choose('tre.pdf');
    expect(element.textContent).toContain('Puoi caricare al massimo 2 files');
    await press('Elimina documento due.pdf');
    expect(element.querySelector('[role=alert]')).toBeNull();
  });

  it('says that a document can’t be downloaded now, until the next try', async () => {
    const answers = [unreachable, of(true)];
    const { element, press } = await drawUploads(undefined, {
      uploadedDocuments: [stored],
      onDownload: () => answers.shift()!,
    });
    await press('Scarica documento vecchia.pdf');
    expect(element.textContent).toContain('Il file al momento non è disponibile, riprova più tardi');
    await press('Scarica documento vecchia.pdf');
    expect(element.textContent).not.toContain('Il file al momento non è disponibile');
  });

  it('lists a document until the server has deleted it', async () => {
    const answers = [unreachable, of(undefined)];
    const { control, element, press } = await drawUploads(undefined, {
      uploadedDocuments: [stored],
      list: () => unreachable,
      onDelete: () => answers.shift()!,
    });
    await press('Elimina documento vecchia.pdf');
    expect(element.textContent).toContain('Non sappiamo se il documento è stato eliminato');
    expect(control.value).toEqual([stored]);
    await press('Elimina documento vecchia.pdf');
    expect(control.value).toEqual([]);
    expect(control.errors).toEqual({ missingUploads: true });
  });

  it('is invalid while a document is being deleted, and says so once the customer sends', async () => {
    const deleted = new Subject<void>();
    const other = { ...stored, documentId: 6, description: 'nuova.pdf' };
    const { control, element, press, fixture } = await drawUploads(undefined, {
      uploadedDocuments: [stored, other],
      onDelete: () => deleted,
    });
    await press('Elimina documento vecchia.pdf');
    control.markAsTouched();
    await fixture.whenStable();
    expect(control.errors).toEqual({ isDeleting: true });
    expect(element.querySelector('.busy')?.textContent).toContain('attendi che finisca');
    deleted.next();
    expect([control.valid, control.value]).toEqual([true, [other]]);
  });

  it.each<[string, number[], number]>([
    ['none has arrived', [], 2],
    ['one of two has arrived', [1], 1],
    ['both have', [1, 2], 0],
  ])('counts photos with the same name after failed uploads: %s', async (_, ids, left) => {
    server.mockImplementation(async () => new Response('', { status: 500 }));
    const list = ids.map((id) => listed(id, 'image.pdf'));
    const { control, choose } = await drawUploads(undefined, { waitsForRequest: true, list: () => of(list) });
    await choose('image.pdf');
    await choose('image.pdf');
    expect(await firstValueFrom(control.upload())).toBe(left === 0);
    expect(control.value.map(({ documentId }) => documentId)).toEqual(ids);
    expect(control.waiting()).toHaveLength(left);
  });
});

it('a document counts as read when its download has ended, also after a failure', async () => {
  const ended = new Subject<boolean>();
  const onDownload = vi.fn(() => ended);
  const documents = [
    { id: 107, description: 'Modulo', required: true },
    { id: 108, description: 'Guida', required: false },
  ];
  const { control, element, fixture } = await draw(
    new TicketDocumentsDownloadControl({
      label: 'Allegati',
      component: TicketDocumentsDownloadRenderer,
      documents,
      onDownload,
    }),
  );
  const button = element.querySelector<HTMLButtonElement>('[aria-label="Scarica allegato Modulo"]')!;
  button.click();
  button.click();
  await fixture.whenStable();
  expect(onDownload).toHaveBeenCalledExactlyOnceWith(107);
  expect([control.errors, button.ariaDisabled]).toEqual([{ missingDownloads: true }, 'true']);

  ended.next(false);
  expect(control.valid).toBe(true);
  await fixture.whenStable();
  expect(element.textContent).not.toContain('(download obbligatorio)');
  await vi.waitFor(() => expect(button.ariaDisabled).toBeNull());
});
