/**
 * Fetches the notice's code on the first call, through a dynamic import.
 */
export const loadFileDownloadFailed = () =>
  import('./components/file-download-failed.component').then((m) => m.FileDownloadFailedErrorModalComponent);
