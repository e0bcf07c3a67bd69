/** 0 and false are not empty. */
export const isEmpty = (value: unknown) => value === null || value === undefined || value === '';

/** The members of a record that have a value. */
export const nonEmpty = <T extends object>(record: T): Partial<T> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => !isEmpty(value))) as Partial<T>;
