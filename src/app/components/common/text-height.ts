const USUAL_LETTERS = 16;

/** The height of a row of a virtual list, given for letters of the usual size: it grows with the customer's. */
export function textHeight(pixels: number): number {
  const letters = parseFloat(getComputedStyle(document.documentElement).fontSize) || USUAL_LETTERS;
  return (pixels * letters) / USUAL_LETTERS;
}
