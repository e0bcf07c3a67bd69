import { NEVER, defer, of, throwError } from 'rxjs';
import { repeatedCalls } from '@qor/http/repeated-calls';
import { askForList, keepAsking } from './keep-asking';

const failure = throwError(() => new Error());

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('asks again until the server answers, at once when the phone is back online', () => {
  let calls = 0;
  const heard = vi.fn();
  keepAsking(defer(() => (++calls < 100 ? failure : of('answer')))).subscribe(heard);
  expect(calls).toBe(1);
  vi.advanceTimersByTime(2_000);
  expect(calls).toBe(2);
  window.dispatchEvent(new Event('online'));
  expect(calls).toBe(3);
  vi.advanceTimersByTime(2 * 60 * 60_000);
  expect(heard.mock.calls).toEqual([['answer']]);
});

it.each([
  ['while it waits', [failure, of('answer')], 0],
  ['while the next call is silent', [failure, NEVER, of('answer')], 2_000],
])('asks at once when the customer says so %s', (_when, answers, time) => {
  const heard = vi.fn();
  askForList(defer(() => answers.shift()!)).subscribe(heard);
  vi.advanceTimersByTime(time);
  expect(heard.mock.calls, 'on its way, and failed').toEqual([[null], [undefined]]);
  repeatedCalls.next();
  expect(heard.mock.lastCall).toEqual(['answer']);
});

it('lets the first call take its time', () => {
  const ask = vi.fn(() => NEVER);
  const asking = keepAsking(defer(ask)).subscribe();
  repeatedCalls.next();
  expect(ask).toHaveBeenCalledOnce();
  asking.unsubscribe();
});
