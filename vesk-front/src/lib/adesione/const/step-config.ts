import { StepConfig } from '../models/step-config';
import type { StepDirection } from '../stores/adesione-store/adesione.models';

/** How many steps each direction moves. */
export const MOVES: Record<StepDirection, number> = { next: 1, prev: -1, current: 0 };

/** The step after a move, which ends at the first and the last step. */
export function getStepConfig(
  currentIdx: number,
  minIdx: number,
  maxIdx: number,
  stepDirection: StepDirection,
  enableSaveAndContinueButton?: boolean,
): StepConfig {
  const clamp = (idx: number) => Math.max(minIdx, Math.min(idx, maxIdx));
  const newIdx = clamp(currentIdx + MOVES[stepDirection]);
  return {
    minIdx,
    maxIdx,
    currentIdx: newIdx,
    nextIdx: clamp(newIdx + 1),
    prevIdx: clamp(newIdx - 1),
    isMaxStep: newIdx === maxIdx,
    isMinStep: newIdx === minIdx,
    enableSaveAndContinueButton,
  };
}
