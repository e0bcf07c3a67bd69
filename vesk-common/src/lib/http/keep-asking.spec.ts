/*
 * Checks that `loadChoices` reports loading and failure, and that the timer, the `online` event
 * and `repeatedCalls` can each repeat the call.
 */
import { defer, of, throwError } from 'rxjs';
import { repeatedCalls } from '@qor/http/repeated-calls';
import { loadChoices } from './retry-until-loaded';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it.each<[string, () => void]>([
  ['after ten seconds', () => vi.advanceTimersByTime(10_000)],
  ['when the phone is back online', () => window.dispatchEvent(new Event('online'))],
  ['when the customer asks for it', () => repeatedCalls.next()],
])('repeats a failed call %s', (_when, repeat) => {
  const answers = [throwError(() => new Error()), throwError(() => new Error()), of('answer')];
  const heard = vi.fn();
  loadChoices(defer(() => answers.shift()!)).subscribe(heard);
  vi.advanceTimersByTime(9_000);
  expect(heard.mock.calls, 'loading, then failed').toEqual([[null], [undefined]]);
  // The second answer fails too, so only the second repeat succeeds. By the clock, the waits end
  // at 10 and 20 seconds.
  repeat();
  repeat();
  expect(heard.mock.lastCall).toEqual(['answer']);
});
