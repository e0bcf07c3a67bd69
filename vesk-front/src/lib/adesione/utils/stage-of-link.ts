/** The contract's id, the third part of a mailed token. -1, which no contract has, for any other text. */
export function stageOfLink(token: string | undefined): string | number {
  const [, idStage] = /^[^|]*\|[^|]*\|(\d+)$/.exec(token ?? '') ?? [];
  return idStage ?? -1;
}
