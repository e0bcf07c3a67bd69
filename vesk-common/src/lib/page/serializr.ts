interface SerializeOptions {
  b64?: boolean;
  uri?: boolean;
}

interface DeserializeOptions extends SerializeOptions {
  skipDates?: boolean;
  /** Hands a failure to the caller, who otherwise gets nothing. */
  strict?: boolean;
}

/** JSON text with dates, optionally packed for an address: the form in which links carry actions. */
export class Serializr {
  static readonly detectDate = /^\d{4}-\d{2}-\d{2}[T ]\d{2}:\d{2}:\d{2}/;

  static toJson(value: NonNullable<unknown> | null, options?: SerializeOptions): string;
  static toJson(value: unknown, options?: SerializeOptions): string | undefined;
  static toJson(value: unknown, { b64, uri }: SerializeOptions = {}): string | undefined {
    if (value === undefined) {
      return undefined;
    }
    const json = JSON.stringify(value);
    const text = b64 ? btoa(json) : json;
    return uri ? encodeURIComponent(text) : text;
  }

  static fromJson<T = unknown>(
    text: string | null | undefined,
    { b64, uri, skipDates, strict }: DeserializeOptions = {},
  ): T | undefined {
    try {
      const packed = uri ? decodeURIComponent(text ?? '') : (text ?? '');
      const json = b64 ? atob(packed) : packed;
      return JSON.parse(json, skipDates ? undefined : Serializr.dateReviver) as T;
    } catch (error) {
      if (strict) {
        throw error;
      }
      return undefined;
    }
  }

  /** A text that begins like a date but goes on with words stays a text. */
  static dateReviver(_key: string, value: unknown): unknown {
    if (typeof value !== 'string' || !Serializr.detectDate.test(value)) {
      return value;
    }
    const date = new Date(value.replace(' ', 'T'));
    return Number.isNaN(date.getTime()) ? value : date;
  }
}
