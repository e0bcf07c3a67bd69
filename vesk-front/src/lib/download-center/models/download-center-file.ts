/** A search for documents. */
export interface DownloadCenterFilesQuery {
  /** Ids of customer records. Without one the result is empty. */
  idAnagrafica: number[];
  /** "PUBLIC", "ANAGRAFICA" or "SEGMENT". */
  visibility: string;
  /** Ids as texts. An empty list means all categories. */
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
  /** The customer record of the document; absent or 0 if it has none. */
  idAnagrafica?: number | null;
  /** Identifies the document for its download. */
  fileToken: string;
}
