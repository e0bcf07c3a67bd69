import { letterScale } from '@qor/text/letter-scale';

/** The height of a row of a virtual list, given for letters of the usual size: it grows with the customer's. */
export function textHeight(pixels: number): number {
  return pixels * letterScale();
}
