import { defer, of, throwError } from 'rxjs';
import { hasFailedCalls, repeatCalls } from '@qor/http/repeated-calls';
import { keepAsking } from './keep-asking';

it('asks again until the server answers, at once when the phone is back online or the customer asks for it', () => {
  vi.useFakeTimers();
  let calls = 0;
  const heard = vi.fn();
  keepAsking(defer(() => (++calls < 100 ? throwError(() => new Error()) : of('answer')))).subscribe(heard);
  expect(calls).toBe(1);
  vi.advanceTimersByTime(2_000);
  expect(calls).toBe(2);
  window.dispatchEvent(new Event('online'));
  expect([calls, hasFailedCalls()]).toEqual([3, true]);
  repeatCalls();
  expect(calls).toBe(4);
  vi.advanceTimersByTime(2 * 60 * 60_000);
  expect([heard.mock.calls, hasFailedCalls()]).toEqual([[['answer']], false]);
  vi.useRealTimers();
});
