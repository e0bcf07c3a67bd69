/** A value that its formatter refuses shows as it is: one odd value must not take a whole list with it. */
export function formatted<T>(value: unknown, format: () => T): T | string {
  try {
    return format();
  } catch {
    return String(value);
  }
}
