const USUAL_LETTERS = 16;

/** The size of the letters that the customer has set, relative to the usual size. */
export function letterScale(): number {
  const letters = parseFloat(getComputedStyle(document.documentElement).fontSize) || USUAL_LETTERS;
  return letters / USUAL_LETTERS;
}
