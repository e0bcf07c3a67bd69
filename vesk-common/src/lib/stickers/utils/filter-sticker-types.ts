import { ObjectType, StickerType } from '../models/stickers-catalogue';

/** The tags that apply to an object type and to its ancestors. */
export function filterStickerTypes(
  stickerTypes: readonly StickerType[],
  objectTypes: readonly ObjectType[],
  objectTypeCode: number,
): StickerType[] {
  const find = (code: number) => objectTypes.find((type) => type.objectTypeCode === code);

  const chain = new Set<number>();
  let current = find(objectTypeCode);
  // A code seen before means that the parents run in a circle.
  while (current && !chain.has(current.objectTypeCode)) {
    chain.add(current.objectTypeCode);
    current = current.parentObjectTypeCode ? find(current.parentObjectTypeCode) : undefined;
  }
  return stickerTypes.filter((type) => chain.has(type.objectTypeCode));
}
