import { defer, of, throwError } from 'rxjs';
import { keepAsking } from './keep-asking';

it('asks again until the server answers, at once when the phone is back online', () => {
  vi.useFakeTimers();
  let calls = 0;
  const heard = vi.fn();
  keepAsking(defer(() => (++calls < 100 ? throwError(() => new Error()) : of('answer')))).subscribe(heard);
  expect(calls).toBe(1);
  vi.advanceTimersByTime(2_000);
  expect(calls).toBe(2);
  window.dispatchEvent(new Event('online'));
  expect(calls).toBe(3);
  vi.advanceTimersByTime(2 * 60 * 60_000);
  expect(heard.mock.calls).toEqual([['answer']]);
  vi.useRealTimers();
});
