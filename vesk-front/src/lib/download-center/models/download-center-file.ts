/** Which documents the server looks for. */
export interface DownloadCenterFilesQuery {
  /** Customer records; without one there is nothing to ask. */
  idAnagrafica: number[];
  /** "PUBLIC", "ANAGRAFICA" or "SEGMENT". */
  visibility: string;
  /** Ids as texts; none: every category. */
  categories: string[];
}

/** A document that the retailer has published for customers. */
export interface DownloadCenterFile {
  idDownl: number | string;
  idCategory: number;
  category: string;
  fileDateTime?: Date | null;
  description: string;
  fileNameWithoutExtension: string;
  fileExtension: string;
  /** The record that it belongs to; nothing, or 0, where it belongs to none. */
  idAnagrafica?: number | null;
  /** Names the document when it is downloaded. */
  fileToken: string;
}
