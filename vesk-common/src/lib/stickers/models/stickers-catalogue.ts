/** A kind of object that can carry tags. */
export interface ObjectType {
  objectTypeCode: number;
  entity: string;
  /** 0 or none: no parent. */
  parentObjectTypeCode?: number | null;
}

/** A tag: its bit, its name and the object type to which it applies. */
export interface StickerType {
  bitFlagHex: string;
  sticker: string;
  objectTypeCode: number;
}

export interface Privilege {
  privilegeId: string;
  objectTypeCode: number;
  accessRight: number;
  /** Bits of `AccessLevelFlags`. */
  accessLevelMask: number;
  canHaveStickers: boolean;
  name: string;
}

export interface StickersCatalogue {
  objectTypes: ObjectType[];
  stickerTypes: StickerType[];
}
