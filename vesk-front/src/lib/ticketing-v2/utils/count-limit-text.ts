/** "Selezionare almeno 2 indirizzi". */
export function countLimitText(side: 'min' | 'max', count: number, one: string, many: string): string {
  const limit = side === 'min' ? 'almeno' : 'al massimo';
  // For 1 the number is left out, because `one` brings its article: "almeno un indirizzo".
  return `Selezionare ${limit} ${count === 1 ? one : `${count} ${many}`}`;
}
