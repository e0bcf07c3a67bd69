/*
 * Checks that moves between steps stop at both ends.
 */
import { getStepConfig } from './step-config';

it.each([
  ['stays on the only step', [0, 0, 0, 'current'], [0, 0, 0], 'min max'],
  ['stays on the last step', [3, 0, 3, 'next'], [2, 3, 3], 'max'],
  ['goes back', [2, 0, 3, 'prev'], [0, 1, 2], ''],
  ['goes on', [0, 0, 3, 'next'], [0, 1, 2], ''],
] as const)('%s', (_, [current, min, max, direction], [prevIdx, currentIdx, nextIdx], ends) => {
  // From step 3 of 3, "next" would give 4, which is cut to 3. The following step is then 3 as
  // well, and the previous one 2.
  expect(getStepConfig(current, min, max, direction, true)).toEqual({
    minIdx: min,
    maxIdx: max,
    prevIdx,
    currentIdx,
    nextIdx,
    isMinStep: ends.includes('min'),
    isMaxStep: ends.includes('max'),
    enableSaveAndContinueButton: true,
  });
});
