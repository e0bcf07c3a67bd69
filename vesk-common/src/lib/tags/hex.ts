/**
 * Operations on tag masks: texts of hexadecimal digits of any length, most significant digit first.
 * They work on chunks of 8 digits, one unsigned 32-bit number at a time.
 */
const CHUNK = 8;

/** The texts as unsigned numbers of 8 digits each, padded on the left to a common width. */
function toChunks(...texts: string[]): number[][] {
  const width = Math.ceil(Math.max(...texts.map(({ length }) => length)) / CHUNK) * CHUNK;
  return texts.map((text) =>
    (text.padStart(width, '0').match(/.{8}/gs) ?? []).map((chunk) => parseInt(chunk, 16)),
  );
}

function toText(chunks: number[]): string {
  return chunks.map((chunk) => (chunk >>> 0).toString(16).padStart(CHUNK, '0')).join('');
}

export function hexAnd(text: string, other: string): string {
  const [left, right] = toChunks(text, other);
  return toText(left.map((chunk, index) => chunk & right[index]));
}

export function hexOr(text: string, other: string): string {
  const [left, right] = toChunks(text, other);
  return toText(left.map((chunk, index) => chunk | right[index]));
}

/** True when the text has every bit of the mask. */
export function hexMatchesMask(text: string, mask: string): boolean {
  const [flags, wanted] = toChunks(text, mask);
  return flags.every((chunk, index) => (chunk & wanted[index]) >>> 0 === wanted[index]);
}

/** True when the text has no bit of the mask. */
export function hexExcludesMask(text: string, mask: string): boolean {
  const [flags, unwanted] = toChunks(text, mask);
  return flags.every((chunk, index) => (chunk & unwanted[index]) === 0);
}

/** Equal but for leading zeros; the case of letters counts. */
export function hexEquals(text: string, mask: string): boolean {
  const width = Math.max(text.length, mask.length);
  return text.padStart(width, '0') === mask.padStart(width, '0');
}

/** One text per set bit, most significant first, each as wide as the whole mask. */
export function hexFlags(text: string): string[] {
  const [chunks] = toChunks(text);
  return chunks.flatMap((chunk, index) =>
    Array.from({ length: 32 }, (_, position) => (1 << (31 - position)) >>> 0)
      .filter((bit) => (chunk & bit) !== 0)
      .map((bit) => toText(chunks.map((_, other) => (other === index ? bit : 0)))),
  );
}

/** Joins all masks into one. */
export function hexBitmask(masks: readonly string[]): string {
  return masks.reduce((all, mask) => hexOr(mask, all), '0');
}
