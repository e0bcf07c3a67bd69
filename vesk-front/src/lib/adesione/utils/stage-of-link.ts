/**
 * The id of the contract in the token of a mailed link: its third part. -1 for any other text, because no contract has
 * this id.
 */
export function stageOfLink(token: string | undefined): string | number {
  const [, idStage] = /^[^|]*\|[^|]*\|(\d+)$/.exec(token ?? '') ?? [];
  return idStage ?? -1;
}
