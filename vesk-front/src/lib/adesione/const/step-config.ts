import { StepConfig } from '../models/step-config';
import type { StepDirection } from '../stores/adesione-store/adesione.models';

/** By how many steps. */
export const MOVES: Record<StepDirection, number> = { next: 1, prev: -1, current: 0 };

/** The step that a move leads to. Nothing lies beyond the first and the last. */
export function getStepConfig(
  currentIdx: number,
  minIdx: number,
  maxIdx: number,
  stepDirection: StepDirection,
  enableSaveAndContinueButton?: boolean,
): StepConfig {
  const inside = (idx: number) => Math.max(minIdx, Math.min(idx, maxIdx));
  const reached = inside(currentIdx + MOVES[stepDirection]);
  return {
    minIdx,
    maxIdx,
    currentIdx: reached,
    nextIdx: inside(reached + 1),
    prevIdx: inside(reached - 1),
    isMaxStep: reached === maxIdx,
    isMinStep: reached === minIdx,
    enableSaveAndContinueButton,
  };
}
