/** "Selezionare almeno 2 indirizzi", as the app's own requests say it. */
export function countLimitText(
  { min, max }: { min?: number | null; max?: number | null },
  one: string,
  many: string,
): string {
  const count = min ?? max;
  return `Selezionare ${min === undefined ? 'al massimo' : 'almeno'} ${count === 1 ? one : `${count} ${many}`}`;
}
