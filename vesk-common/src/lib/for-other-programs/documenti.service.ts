import { Injectable } from '@angular/core';

/** Where the server stores a document of a request type, and whether the customer uploads it. */
interface DocumentStorage {
  documentDefinition: { storageType?: string; isUpload?: boolean };
}

/** The document types of request types and their storage. */
@Injectable({ providedIn: 'root' })
export class DocumentiService {
  readonly motiviReclamoDocumentiBase: Readonly<Record<string, DocumentStorage>> = {
    FS_DOWNLOAD: { documentDefinition: { storageType: 'FileSystem', isUpload: false } },
    STAMPE_XML: { documentDefinition: { storageType: 'StampeXml', isUpload: false } },
    FS_UPLOAD: { documentDefinition: { storageType: 'FileSystem', isUpload: true } },
  };

  getTipoDocumento({ documentDefinition: { storageType, isUpload } }: DocumentStorage): string | null {
    const match = Object.entries(this.motiviReclamoDocumentiBase).find(
      ([, { documentDefinition: known }]) => known.storageType === storageType && known.isUpload === isUpload,
    );
    return match?.[0] ?? null;
  }

  getMotiviReclamoDocumentiBase(): Readonly<Record<string, DocumentStorage>> {
    return this.motiviReclamoDocumentiBase;
  }
}
