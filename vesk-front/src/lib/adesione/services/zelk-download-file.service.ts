import { Injectable, inject } from '@angular/core';
import { loadFileDownloadFailed } from '@vesk-common/file-download-failed/load-notice';
import { DownloadFileBaseService } from '@vesk-common/downloads/download-file-base.service';
import { HttpService } from '@vesk-common/http/http.service';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';

/** Files of an offer, for whoever reads it. */
@Injectable({ providedIn: 'root' })
export class ZelkDownloadFileService extends DownloadFileBaseService {
  constructor() {
    super(inject(HttpService));
    void inject(LazyDialog).prepare(loadFileDownloadFailed);
  }
}
