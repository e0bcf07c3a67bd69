/** Returns the unformatted value when `format` throws, because one wrong value must not break a whole list. */
export function formatted<T>(value: unknown, format: () => T): T | string {
  try {
    return format();
  } catch {
    return String(value);
  }
}
