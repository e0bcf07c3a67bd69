import { Injectable, inject } from '@angular/core';
import { loadFileDownloadFailed } from '@vesk-common/file-download-failed/load-notice';
import { DownloadFileBaseService } from '@vesk-common/utils/download-file-base.service';
import { HttpService } from '@vesk-common/utils/http.service';
import { LazyDialog } from '@vesk-common/utils/lazy-dialog.service';

/** Files of an offer, for whoever reads it. */
@Injectable({ providedIn: 'root' })
export class ZelkDownloadFileService extends DownloadFileBaseService {
  constructor() {
    super(inject(HttpService));
    void inject(LazyDialog).prepare(loadFileDownloadFailed);
  }
}
