/** A document that the server has. */
export interface UploadedDocument {
  documentId: number;
  /** The kind of document that it was uploaded for. */
  uploaderId: number;
  description: string;
}
