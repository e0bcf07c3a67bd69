const USUAL_LETTERS = 16;

/** How many times as large as usual the customer has set the letters. */
export function letterScale(): number {
  const letters = parseFloat(getComputedStyle(document.documentElement).fontSize) || USUAL_LETTERS;
  return letters / USUAL_LETTERS;
}
