/** A file could not be had; the customer is told in a dialog. */
export class FileDownloadFailed {
  static readonly type = 'FileDownloadFailed';
  readonly type = FileDownloadFailed.type;

  constructor(readonly error?: unknown) {}
}
