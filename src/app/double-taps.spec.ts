/*
 * Taps buttons at set times and places and records which of them react. Buttons that remove
 * themselves when pressed play the closed dialog.
 */
import { ignoreSecondTaps } from './double-taps';

it('a second tap never presses what the first one has uncovered', () => {
  const pressed: string[] = [];
  const add = (name: string, press = () => {}) => {
    const button = document.body.appendChild(document.createElement('button'));
    button.addEventListener('click', () => {
      pressed.push(name);
      press();
    });
    return button;
  };
  const tap = (button: Element, after: number, clientX = 100) => {
    const event = new MouseEvent('click', { bubbles: true, detail: 1, clientX });
    time += after;
    // An event's own time is read-only, so a property on the event hides it.
    Object.defineProperty(event, 'timeStamp', { value: time });
    button.dispatchEvent(event);
  };
  let time = 0;
  ignoreSecondTaps(document);

  const pay = add('pay');
  const close = add('close', () => close.remove());
  tap(close, 0);
  tap(pay, 120);
  expect(pressed).toEqual(['close']);
  // Comes 320 ms after the tap on "close", beyond the limit of 300. The dropped tap at 120 ms does
  // not start a new count.
  tap(pay, 200);
  tap(pay, 50);
  expect(pressed).toEqual(['close', 'pay', 'pay']);

  const next = add('next', () => next.remove());
  tap(next, 50);
  // Soon enough to be dropped, but 100 pixels away.
  tap(pay, 50, 200);
  expect(pressed.slice(3)).toEqual(['next', 'pay']);
});
