/*
 * Tests `StoredRecords` on an in-memory imitation of IndexedDB, which replaces the global before
 * the class opens its database. Requests are collected while a transaction is set up and answered
 * together later, so the test can start reads and writes without waiting and still check which
 * writes a read sees.
 */
import { StoredRecords } from './stored-records';

/** As far as it is used. Transactions run one after the other, in the order in which they began. */
function playDatabase() {
  const records = new Map<string, unknown>();
  const inOrder = () => [...records].sort(([one], [other]) => (one < other ? -1 : 1));
  let ended = Promise.resolve();

  const transaction = () => {
    const steps: (() => void)[] = [];
    const ask = (answer: () => unknown) => {
      const request = { result: undefined as unknown };
      // The result stays undefined until the transaction runs its steps, so a caller that reads it
      // too early gets nothing.
      steps.push(() => (request.result = answer()));
      return request;
    };
    const begun = {
      oncomplete: () => {},
      objectStore: () => ({
        put: (record: unknown, key: string) => ask(() => records.set(key, record)),
        delete: (key: string) => ask(() => records.delete(key)),
        getAllKeys: () => ask(() => inOrder().map(([key]) => key)),
        getAll: () => ask(() => inOrder().map(([, record]) => record)),
      }),
    };
    // Even the first transaction runs in a later microtask, when its caller has made the requests
    // and set `oncomplete`.
    ended = ended.then(() => {
      steps.forEach((step) => step());
      begun.oncomplete();
    });
    return begun;
  };

  const open = () => {
    const request = { result: { transaction }, onsuccess: () => {} };
    // Deferred because the caller can set `onsuccess` only after `open` has returned.
    queueMicrotask(() => request.onsuccess());
    return request;
  };
  vi.stubGlobal('indexedDB', { open });
  // The range is ignored: `getAll` and `getAllKeys` answer with the whole map, which is enough
  // while a test stores a single kind.
  vi.stubGlobal('IDBKeyRange', { bound: () => null });
}

afterEach(() => vi.unstubAllGlobals());

it('gives each record under its own key, whatever is written in the meantime', async () => {
  playDatabase();
  const records = new StoredRecords<string>('requests');
  records.put('b', 'of b');
  records.put('c', 'of c');
  records.delete('b');
  const all = records.all();
  // Begins after the first read, so 'a' is missing from that result and appears only in the second
  // one.
  records.put('a', 'of a');
  expect(await all).toEqual(new Map([['c', 'of c']]));
  expect(await records.all()).toEqual(
    new Map([
      ['a', 'of a'],
      ['c', 'of c'],
    ]),
  );
});
