import { of } from 'rxjs';
import { UploadQueue } from './upload-queue';
import { answerUploads } from './testing/answer-uploads';

afterEach(() => vi.unstubAllGlobals());

it('keeps failed files for the next upload if `keepsFailed` is true', async () => {
  const server = vi.fn<typeof fetch>(async () => new Response(''));
  answerUploads(server);
  const onComplete = vi.fn();
  const queue = new UploadQueue({ keepsFailed: true }, { onComplete });
  const left = () => queue.files().map(({ name }) => name);
  const upload = async (url: string) => {
    onComplete.mockClear();
    queue.upload(of({ url }));
    await vi.waitFor(() => expect(onComplete).toHaveBeenCalled());
  };

  queue.add([new File(['a'], 'a.pdf'), new File(['b'], 'b.pdf'), new File(['c'], 'c.pdf')]);
  server.mockImplementationOnce(async () => new Response('', { status: 500 }));
  server.mockRejectedValueOnce(new TypeError('no connection'));
  await upload('/first');
  expect(left()).toEqual(['a.pdf', 'b.pdf']);

  queue.remove(queue.files()[0]);
  await upload('/second');
  expect(left()).toEqual([]);
  expect(server.mock.calls.map(([url]) => url)).toEqual(['/first', '/first', '/first', '/second']);
});

it('reports a refusal or a web page with the status of a success as a failure', async () => {
  const replies = ['', '{"errors":null}', '{"errors":{"virus":true}}', '\n<!DOCTYPE html>'];
  answerUploads(async () => new Response(replies.shift()));
  const [onError, onSuccess, onComplete] = [vi.fn(), vi.fn(), vi.fn()];
  const queue = new UploadQueue({}, { onError, onSuccess, onComplete });
  const files = ['a.pdf', 'b.pdf', 'c.pdf', 'd.pdf'].map((name) => new File(['a'], name));
  queue.add(files);
  queue.upload(of({ url: '/papers' }));
  await vi.waitFor(() => expect(onComplete).toHaveBeenCalled());
  expect(onSuccess.mock.calls.map(([file]) => file)).toEqual(files.slice(0, 2));
  expect(onError.mock.calls).toEqual([
    [files[2], '{"errors":{"virus":true}}', 400, {}],
    [files[3], '\n<!DOCTYPE html>', 0, {}],
  ]);
});

it('an upload without progress fails, and the next file is uploaded', async () => {
  vi.useFakeTimers();
  const server = vi.fn<typeof fetch>(async () => new Response(''));
  server.mockImplementationOnce(
    (_, request) =>
      new Promise((_, reject) => request!.signal!.addEventListener('abort', () => reject(new Error()))),
  );
  answerUploads(server);
  const [onError, onSuccess] = [vi.fn(), vi.fn()];
  const queue = new UploadQueue({}, { onError, onSuccess });
  const [stuck, next] = [new File(['a'], 'a.pdf'), new File(['b'], 'b.pdf')];
  queue.add([stuck, next]);
  queue.upload(of({ url: '/papers' }));
  await vi.advanceTimersByTimeAsync(600_000);
  expect(onError.mock.calls).toEqual([[stuck, '', 0, {}]]);
  expect(onSuccess.mock.calls).toEqual([[next, '']]);
  vi.useRealTimers();
});
