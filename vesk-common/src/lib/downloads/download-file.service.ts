import { Injectable, inject } from '@angular/core';
import { loadFileDownloadFailed } from '@vesk-common/file-download-failed/load-notice';
import { AuthHttpService } from '../http/auth-http.service';
import { DownloadFileBaseService } from './download-file-base.service';
import { LazyDialog } from '../lazy/lazy-dialog.service';

/** Files of the signed-in customer. */
@Injectable({ providedIn: 'root' })
export class DownloadFileService extends DownloadFileBaseService {
  constructor() {
    super(inject(AuthHttpService));
    // With the first screen that offers files: without a connection it could not come any more.
    void inject(LazyDialog).prepare(loadFileDownloadFailed);
  }
}
