import { QorFormGroup } from '@qor/forms/form-group';

/**
 * Loads stored values into the specialized form of an automated type on web pages. Letter case of their names doesn't
 * matter. Fields without a stored value are emptied.
 */
export function patchStored(
  form: QorFormGroup,
  aidFields: Readonly<Record<string, unknown>> | null | undefined,
): void {
  const values = new Map(
    Object.entries(aidFields ?? {})
      .reverse()
      .map(([name, value]) => [name.toLowerCase(), value]),
  );
  if (!values.size) {
    return;
  }
  form.load(
    Object.fromEntries(
      Object.keys(form.controls).map((name) => [name, values.get(name.toLowerCase()) ?? null]),
    ),
  );
}
