/** The contract that the token of a mailed link names: its third part. -1, which is none, for any other text. */
export function stageOfLink(token: string | undefined): string | number {
  const [, idStage] = /^[^|]*\|[^|]*\|(\d+)$/.exec(token ?? '') ?? [];
  return idStage ?? -1;
}
