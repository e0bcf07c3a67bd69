/*
 * Runs a `DocumentUploader` against a mocked server and checks which files it takes, what it sends
 * and which events it reports. `uploaderWith` builds one with spies as its event handlers,
 * `choose` puts small files in its queue, and `ended` waits for `onUploadComplete`. Tests line up
 * special answers with `mockImplementationOnce` before they start an upload, and read the requests
 * from `server.mock.calls` afterwards.
 */
import { Subject, of } from 'rxjs';
import { DocumentUploader, UploaderConfig, readExtensions } from './document-uploader';
import { answerUploads } from './testing/answer-uploads';

const config: UploaderConfig = {
  uploaderId: 3,
  description: 'Documento',
  fileExtensions: ['pdf', 'jpg'],
  uploadUrl$: of('/upload'),
};

function uploaderWith(overrides: Partial<UploaderConfig> = {}) {
  const events = {
    afterAddingFile: vi.fn(),
    onAddingFileFailed: vi.fn(),
    onErrorItem: vi.fn(),
    onSuccessItem: vi.fn(),
    onUploadComplete: vi.fn(),
  };
  const uploader = new DocumentUploader({ ...config, ...overrides }, events);
  const choose = (...names: string[]) =>
    uploader.uploaderAttribute.add(names.map((name) => new File(['x'], name)));
  const ended = () => vi.waitFor(() => expect(events.onUploadComplete).toHaveBeenCalled());
  return { uploader, events, choose, ended };
}

let server: ReturnType<typeof vi.fn<typeof fetch>>;

beforeEach(() => {
  // A response body can be read only once, so each request needs a new `Response`.
  server = vi.fn<typeof fetch>(async () => new Response('{"id":1}'));
  answerUploads(server);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

// A code of undefined means that the file is accepted. The size limit is inclusive: 5 × 1024 ×
// 1024 = 5,242,880 bytes pass, one more doesn't. A name without a dot has no extension, even if it
// is "pdf". `readExtensions` makes "jpg" cover "jpeg" too, which the plain list doesn't. With 2 of
// 3 files uploaded there is room for one more, with 3 there is none.
it.each<[string, number, Partial<UploaderConfig>, string | null | undefined]>([
  ['Scan.PDF', 5_242_880, {}, undefined],
  ['Scan.pdf', 5_242_881, {}, 'MaximumFileSizeExceeded'],
  ['archive.tar.gz', 1, {}, 'FileExtensionNotSupported'],
  ['pdf', 1, {}, 'FileExtensionNotSupported'],
  ['archive.tar.gz', 1, { fileExtensions: readExtensions(null) }, undefined],
  ['a.pdf', 1, { fileExtensions: readExtensions(['JPG', 'PDF']) }, undefined],
  ['IMG_0002.jpeg', 1, {}, 'FileExtensionNotSupported'],
  ['IMG_0002.jpeg', 1, { fileExtensions: readExtensions('pdf, jpg') }, undefined],
  ['a.pdf', 1, { maxNumFile: 3, uploadedFilesCount: () => 2 }, undefined],
  ['a.pdf', 1, { maxNumFile: 3, uploadedFilesCount: () => 3 }, 'MaximumNumberOfFilesExceeded'],
])('%s of %d bytes, with %o: %s', (name, size, overrides, code) => {
  const { uploader, events } = uploaderWith(overrides);
  // Each "x" takes one byte, so the file has exactly the given size.
  uploader.uploaderAttribute.add([new File(['x'.repeat(size)], name)]);
  expect(events.afterAddingFile).toHaveBeenCalledTimes(code === undefined ? 1 : 0);
  expect(events.onAddingFileFailed.mock.calls[0]?.[0]).toBe(code);
});

it('uploads each file in a request of its own and reports its outcome', async () => {
  const responseTransformer = ({ id }: { id: number }) => `documento ${id}`;
  const { uploader, events, choose, ended } = uploaderWith({ maxNumFile: 3, responseTransformer });
  // The answers are used up in order: a.pdf gets the 413, b.pdf the "ok", and c.pdf the default
  // JSON.
  server.mockImplementationOnce(async () => new Response('no', { status: 413 }));
  server.mockImplementationOnce(async () => new Response('ok'));
  choose('a.pdf', 'b.pdf', 'c.pdf', 'd.pdf');
  // The fourth file exceeds `maxNumFile` and is refused with null in place of a code; the first
  // three stay in the queue.
  expect(events.onAddingFileFailed).toHaveBeenCalledExactlyOnceWith(null, expect.any(File));

  uploader.upload('Bearer abc');
  expect(uploader.isUploading).toBe(true);
  await ended();
  expect(events.onErrorItem).toHaveBeenCalledExactlyOnceWith(expect.any(File), 'no', 413, expect.any(Object));
  // "ok" is no JSON, so b.pdf still succeeds but with null, while the transformer turns the id of
  // c.pdf into a text.
  expect(events.onSuccessItem.mock.calls).toEqual([
    [null, expect.any(File)],
    ['documento 1', expect.any(File)],
  ]);
  expect([uploader.isUploading, uploader.getUploadingDocuments()]).toEqual([false, []]);

  const [url, request] = server.mock.calls[0];
  expect([url, request?.headers]).toEqual(['/upload', { Authorization: 'Bearer abc' }]);
  expect(((request?.body as FormData).get('file') as File).name).toBe('a.pdf');
});

it('keeps files that are added during an upload for the next one', async () => {
  const addresses = new Subject<string>();
  const { uploader, events, choose, ended } = uploaderWith({ uploadUrl$: addresses });
  uploader.upload();
  // With an empty queue, the uploader doesn't even ask for an address.
  expect(addresses.observed).toBe(false);

  choose('a.pdf');
  uploader.upload();
  addresses.next('/first');
  choose('b.pdf');
  // This call comes while a.pdf is on its way. It must not send b.pdf to `/first`; the file waits
  // for the next address.
  uploader.upload();
  await ended();
  expect(uploader.getUploadingDocuments()).toEqual([{ description: 'b.pdf' }]);
  // The spy remembers the first completion, so without this the next `ended` would return at once.
  events.onUploadComplete.mockClear();
  addresses.next('/second');
  await ended();
  expect(server.mock.calls.map(([url]) => url)).toEqual(['/first', '/second']);
});

const sentNames = () =>
  server.mock.calls.map(([, request]) => ((request?.body as FormData).get('file') as File).name);
/**
 * Never answers, and fails only when its request is aborted, like a `fetch` that hangs. This holds
 * a file on its way for as long as a test needs.
 */
const stalled: typeof fetch = (_, request) =>
  new Promise((_, reject) => request?.signal?.addEventListener('abort', () => reject(new Error('aborted'))));

// b.pdf is in both lists because its request had started before it was taken away. After a full
// cancel c.pdf is never sent; if only b.pdf is removed, c.pdf still follows.
it.each<[string, (uploader: DocumentUploader) => void, string[]]>([
  ['all are cancelled', (uploader) => uploader.cancelUpload(), ['a.pdf', 'b.pdf', 'd.pdf']],
  [
    'the one on its way is removed',
    ({ uploaderAttribute: queue }) => queue.remove(queue.files()[0]),
    ['a.pdf', 'b.pdf', 'c.pdf', 'd.pdf'],
  ],
])('never uploads removed files again: %s', async (_, takeAway, sent) => {
  const { uploader, events, choose, ended } = uploaderWith();
  choose('a.pdf', 'b.pdf', 'c.pdf');
  server.mockImplementationOnce(async () => new Response('1')).mockImplementationOnce(stalled);
  uploader.upload();
  // The second request means that a.pdf is done and b.pdf hangs, so b.pdf is now the first file in
  // the queue.
  await vi.waitFor(() => expect(server).toHaveBeenCalledTimes(2));

  takeAway(uploader);
  choose('d.pdf');
  uploader.upload();
  await ended();
  expect(sentNames()).toEqual(sent);
  // An upload that the customer stops is not reported as an error, and all sent files but b.pdf
  // succeed.
  expect(events.onErrorItem).not.toHaveBeenCalled();
  expect(events.onSuccessItem).toHaveBeenCalledTimes(sent.length - 1);
  expect([uploader.isUploading, uploader.getUploadingDocuments()]).toEqual([false, []]);
});

it('uploads nothing if all files are removed before the address is known', async () => {
  const addresses = new Subject<string>();
  const { uploader, choose, ended } = uploaderWith({ uploadUrl$: addresses });
  choose('a.pdf');
  uploader.upload();
  uploader.cancelUpload();
  // b.pdf is added after the cancel, so the address that the cancelled upload was waiting for must
  // not send it.
  choose('b.pdf');
  addresses.next('/late');
  expect(server).not.toHaveBeenCalled();
  uploader.upload();
  addresses.next('/now');
  await ended();
  expect(sentNames()).toEqual(['b.pdf']);
});

it('uploads a failed file again when it is chosen again, even at once', async () => {
  const { uploader, events, choose, ended } = uploaderWith();
  server.mockImplementationOnce(async () => new Response('', { status: 500 }));
  // The same file is added and uploaded from within the error event, before the first upload has
  // reported its end. The second request gets the default answer and succeeds.
  events.onErrorItem.mockImplementation((file: File) => {
    uploader.uploaderAttribute.add([file]);
    uploader.upload();
  });
  choose('a.pdf');
  uploader.upload();
  await ended();
  expect(sentNames()).toEqual(['a.pdf', 'a.pdf']);
  expect(events.onSuccessItem).toHaveBeenCalledTimes(1);
});

// Without a limit there is no message, and a limit of 1 has a wording of its own.
it.each([
  [undefined, undefined],
  [1, 'Puoi caricare un solo file'],
  [4, 'Puoi caricare fino a 4 files'],
])('at most %s files: %s', (maxNumFile, message) => {
  expect(uploaderWith({ maxNumFile }).uploader.maxNumFileMessage).toBe(message);
});
