import { MotiviReclamoDocumenti } from '@vesk-common/ticketing/models/motivi-reclamo';
import { DEFAULT_MAX_FILES, DEFAULT_MAX_FILE_SIZE } from '@vesk-common/uploader/document-uploader';
import { DocumentProblem } from '@vesk-front/ticketing/models/ticket-documents-upload.control';

/** Why a file can't be taken, by the limits that hold for its kind of document, or what became of its deletion. */
export function uploadRefusal(
  problem: DocumentProblem,
  { maxNumFile, maxFileSize }: Partial<MotiviReclamoDocumenti['documentDefinition']>,
): string {
  const most = maxNumFile || DEFAULT_MAX_FILES;
  const texts: Record<DocumentProblem, string> = {
    MaximumNumberOfFilesExceeded: `Puoi caricare al massimo ${most === 1 ? 'un file' : `${most} files`}`,
    MaximumFileSizeExceeded: `La dimensione del file non deve superare i ${(maxFileSize || DEFAULT_MAX_FILE_SIZE) / 1024 ** 2} MB`,
    FileExtensionNotSupported: 'Il formato del file non è tra quelli consentiti',
    NotDeleted: 'Il documento non è stato eliminato, riprova',
    MaybeDeleted: 'Non sappiamo se il documento è stato eliminato, riprova',
  };
  return texts[problem];
}
