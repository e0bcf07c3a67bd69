type Key = string | number;
type Level = Record<Key, unknown>;

/** Sets a nested value, and creates missing levels. */
export class Assigner {
  /** `detectArrays` creates an array for a new level whose first key is a number. */
  constructor(private readonly detectArrays = false) {}

  assign(target: unknown, ...keysAndValue: [...keys: Key[], value: unknown]): unknown {
    const keys = keysAndValue.slice(0, -1) as Key[];
    const value = keysAndValue.at(-1);
    if (keys.length === 0) {
      return target;
    }
    const root = (target || this.createLevel(keys[0])) as Level;
    const deepest = keys.slice(0, -1).reduce((level, key, index) => {
      if (!Object.hasOwn(level, key) || !level[key]) {
        level[key] = this.createLevel(keys[index + 1]);
      }
      return level[key] as Level;
    }, root);
    deepest[keys[keys.length - 1]] = value;
    return root;
  }

  private createLevel(firstKey: Key): unknown {
    return this.detectArrays && typeof firstKey === 'number' ? [] : {};
  }
}
