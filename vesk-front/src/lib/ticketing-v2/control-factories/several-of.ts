import { countLimitText } from '@vesk-front/requests/utils/count-limit-text';

/** Options of a list in which several items can be chosen. */
export function severalOf(max: number | null | undefined, one: string, many: string) {
  return {
    useMeta: true,
    triggerMode: (max ?? Infinity) > 1 ? ('full' as const) : ('default' as const),
    hint: max ? countLimitText({ max }, one, many) : null,
  };
}
