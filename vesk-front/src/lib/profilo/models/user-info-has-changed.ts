/**
 * Compares only the keys of the form, by strict identity, so null and '' count as a change.
 */
export function userInfoHasChanged(
  formData: Record<string, unknown>,
  dataSet: Record<string, unknown>,
): boolean {
  return Object.entries(formData).some(([key, value]) => value !== dataSet[key]);
}
