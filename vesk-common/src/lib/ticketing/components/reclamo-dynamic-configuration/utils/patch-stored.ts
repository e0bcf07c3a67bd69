import { QorFormGroup } from '@qor/forms/form-group';

/** Fills the own form of an automated type with what a request holds, under names that may differ in capitals. */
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
