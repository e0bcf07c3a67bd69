import { DEFAULT_MAX_FILES, UploadErrorCode, maxFileSizeText } from './document-uploader';

/** The text for a refused file, with the limits of its kind of document. */
export function uploadRefusal(
  problem: UploadErrorCode,
  { maxNumFile, maxFileSize }: { maxNumFile?: number | null; maxFileSize?: number | null },
): string {
  const most = maxNumFile || DEFAULT_MAX_FILES;
  const texts: Record<UploadErrorCode, string> = {
    MaximumNumberOfFilesExceeded: `Puoi caricare al massimo ${most === 1 ? 'un file' : `${most} files`}`,
    MaximumFileSizeExceeded: `La dimensione del file non deve superare i ${maxFileSizeText(maxFileSize)}`,
    FileExtensionNotSupported: 'Il formato del file non è tra quelli consentiti',
  };
  return texts[problem];
}
