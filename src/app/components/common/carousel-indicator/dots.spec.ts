/*
 * Draws ten dots as text for a series of current dots, and compares each row with the expected
 * picture.
 */
import { DotWindow, FIRST_WINDOW, getIndicatorClass, moveWindow } from './dots';

const SYMBOLS: Record<string, string> = { active: 'A', std: 'o', small: ':', micro: '.', hidden: ' ' };

it('moves the window just far enough to include the current dot, with smaller dots beside it', () => {
  let window: DotWindow = FIRST_WINDOW;
  // Each step starts from the window of the step before: 6 leaves it at 2 to 6, so 2 doesn't move
  // it, but 1 does.
  const rows = [0, 4, 5, 6, 2, 1, 7, 0].map((current) => {
    window = moveWindow(window, current);
    const dots = Array.from({ length: 10 }, (_, dot) => SYMBOLS[getIndicatorClass(dot, current, window)]);
    return `${current} ${dots.join('')}`;
  });
  expect(rows).toEqual([
    '0 Aoooo:.   ',
    '4 ooooA:.   ',
    '5 :ooooA:.  ',
    '6 .:ooooA:. ',
    '2 .:Aoooo:. ',
    '1 :Aoooo:.  ',
    '7  .:ooooA:.',
    '0 Aoooo:.   ',
  ]);
});
