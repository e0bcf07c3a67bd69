/** Selects an invoice. */
export class UseFattura {
  /**
   * The static `type` names the action without an instance, and the one below it is what NgRx
   * reads from a dispatched action.
   */
  static readonly type = '[Fatture] Use';
  readonly type = UseFattura.type;

  constructor(
    readonly idFattura: number,
    readonly idCausaliMovimento?: number[] | null,
  ) {}
}

export class ClearFattura {
  static readonly type = '[Fatture] Clear';
  readonly type = ClearFattura.type;
}

/** Comes from a mailed link, and downloads an archive of invoices with its token. */
export class DownloadInvoicesBulkZipAsync {
  static readonly type = '[DownloadInvoices] Download invoices bulk zip async';
  readonly type = DownloadInvoicesBulkZipAsync.type;

  /**
   * `expiresDate` may be missing. The link is then tried without a check of its age on this side.
   */
  constructor(
    readonly permissionToken: string,
    readonly idAnagrafica: number,
    readonly expiresDate?: Date,
  ) {}
}

export class DownloadInvoicesBulkZipAsyncSuccess {
  static readonly type = '[DownloadInvoices] Download invoices bulk zip async success';
  readonly type = DownloadInvoicesBulkZipAsyncSuccess.type;
}

/**
 * Dispatched before any request is made, when the link's date has already passed.
 */
export class DownloadInvoicesBulkZipAsyncTokenExpired {
  static readonly type = '[DownloadInvoices] Download invoices bulk zip async token expired';
  readonly type = DownloadInvoicesBulkZipAsyncTokenExpired.type;
}

export class DownloadInvoicesBulkZipAsyncFail {
  static readonly type = '[DownloadInvoices] Download invoices bulk zip async fail';
  readonly type = DownloadInvoicesBulkZipAsyncFail.type;

  /**
   * Both values are optional, which lets the class fit the `new ()` signature that the dialog
   * effects ask for.
   */
  constructor(
    readonly error?: unknown,
    readonly failedAction?: DownloadInvoicesBulkZipAsync,
  ) {}
}
