/** Error text of the app, such as "Selezionare almeno 2 indirizzi". */
export function countLimitText(
  { min, max }: { min?: number | null; max?: number | null },
  one: string,
  many: string,
): string {
  const count = min ?? max;
  return `Selezionare ${min === undefined ? 'al massimo' : 'almeno'} ${count === 1 ? one : `${count} ${many}`}`;
}
