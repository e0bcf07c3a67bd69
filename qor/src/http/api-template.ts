type UrlTemplate = (literals: TemplateStringsArray, ...values: unknown[]) => string;

/** A tagged template that builds addresses below a base. */
interface ApiTemplate extends UrlTemplate {
  /** Inserts its values unchanged, for values that are themselves a path or a ready query text. */
  raw: UrlTemplate;
}

export function apiTemplateStringFactory(base: string): ApiTemplate {
  const build =
    (write: (value: unknown) => string): UrlTemplate =>
    (literals, ...values) =>
      base + literals.reduce((text, literal, index) => text + write(values[index - 1]) + literal);
  return Object.assign(
    build((value) => encodeURIComponent(String(value))),
    { raw: build(String) },
  );
}
