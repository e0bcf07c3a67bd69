/*
 * Plays a call that fails 99 times and answers on the hundredth, with fake timers in place of the
 * waiting.
 */
import { HttpContext } from '@angular/common/http';
import { of, throwError } from 'rxjs';
import { inCallContext } from '@qor/http/call-context';
import { FAILS_IN_PLACE } from '@vesk-common/http/fails-in-place';
import { keepAsking } from './keep-asking';

it('asks again until the server answers, at once when the phone is back online, and opens no offline page meanwhile', () => {
  vi.useFakeTimers();
  const asked: (HttpContext | undefined)[] = [];
  const heard = vi.fn();
  const call = inCallContext((context) => {
    asked.push(context);
    return asked.length < 100 ? throwError(() => new Error()) : of('answer');
  });
  keepAsking(call).subscribe(heard);
  expect(asked).toHaveLength(1);
  vi.advanceTimersByTime(2_000);
  expect(asked).toHaveLength(2);
  // The clock stands still here, so the third call can come only from the event.
  window.dispatchEvent(new Event('online'));
  expect(asked).toHaveLength(3);
  // Long enough for the remaining 97 calls. The answer must be heard once.
  vi.advanceTimersByTime(2 * 60 * 60_000);
  expect(heard.mock.calls).toEqual([['answer']]);
  expect(asked.every((context) => context?.get(FAILS_IN_PLACE)())).toBe(true);
  vi.useRealTimers();
});
