const LEVELS = { None: 0, Basic: 1, Local: 2, Deep: 4, Global: 8, Share: 16 } as const;

/** How far an operator's privilege reaches, one bit a level. */
export const AccessLevelFlags = {
  ...LEVELS,
  /** Yields the levels in an endless cycle. */
  *getIterator(): Generator<number, never> {
    while (true) {
      yield* Object.values(LEVELS);
    }
  },
};

export const MaxAccessLevelMask = Object.values(LEVELS).reduce<number>((mask, level) => mask | level, 0);
