/** The first and the last dot of full size. */
export interface DotWindow {
  min: number;
  max: number;
}

/** Difference between `max` and `min` of the window. */
const MAX_VISIBLE_INDICATORS = 4;

export const FIRST_WINDOW: DotWindow = { min: 0, max: MAX_VISIBLE_INDICATORS };

/** Moves the window just far enough to include the current dot. */
export function moveWindow({ min, max }: DotWindow, current: number): DotWindow {
  if (current < min) {
    return { min: current, max: current + MAX_VISIBLE_INDICATORS };
  }
  return current > max ? { min: current - MAX_VISIBLE_INDICATORS, max: current } : { min, max };
}

/** Dots get smaller with their distance from the window. */
export function getIndicatorClass(index: number, current: number, { min, max }: DotWindow): string {
  if (index === current) {
    return 'active';
  }
  const distance = Math.max(min - index, index - max, 0);
  return ['std', 'small', 'micro'][distance] ?? 'hidden';
}
