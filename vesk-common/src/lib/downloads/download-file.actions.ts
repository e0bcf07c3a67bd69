/** A download has failed. A dialog tells the customer. */
export class FileDownloadFailed {
  static readonly type = 'FileDownloadFailed';
  readonly type = FileDownloadFailed.type;

  constructor(readonly error?: unknown) {}
}
