/*
 * Offers the download notice as an array with one entry.
 */
import { FileDownloadFailedErrorModalComponent } from './components/file-download-failed.component';

export const exportable = [FileDownloadFailedErrorModalComponent];
