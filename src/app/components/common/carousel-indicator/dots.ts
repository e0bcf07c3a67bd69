/** Dots of full size: the stretch around the current one, both ends included. */
export interface DotWindow {
  min: number;
  max: number;
}

/** Distance between the two ends of the window. */
const MAX_VISIBLE_INDICATORS = 4;

export const FIRST_WINDOW: DotWindow = { min: 0, max: MAX_VISIBLE_INDICATORS };

/** Moves the window no further than it must to hold the current dot. */
export function moveWindow({ min, max }: DotWindow, current: number): DotWindow {
  if (current < min) {
    return { min: current, max: current + MAX_VISIBLE_INDICATORS };
  }
  return current > max ? { min: current - MAX_VISIBLE_INDICATORS, max: current } : { min, max };
}

/** Towards the ends of the row the dots fade. */
export function getIndicatorClass(index: number, current: number, { min, max }: DotWindow): string {
  if (index === current) {
    return 'active';
  }
  const distance = Math.max(min - index, index - max, 0);
  return ['std', 'small', 'micro'][distance] ?? 'hidden';
}
