/**
 * True if the server refuses a change because the contract is complete: the answer to its import was lost, or another tab
 * has finished it.
 */
export function isContractComplete(failure: unknown): boolean {
  return Boolean(
    (failure as { error?: { errors?: { isCompleted?: unknown } } } | null)?.error?.errors?.isCompleted,
  );
}
