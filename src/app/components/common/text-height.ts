import { letterScale } from '@qor/text/letter-scale';

/** Scales a height that is given for letters of the usual size to the size that the customer has set. */
export function textHeight(pixels: number): number {
  return pixels * letterScale();
}
