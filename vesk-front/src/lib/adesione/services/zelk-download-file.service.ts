import { Injectable, inject } from '@angular/core';
import { DownloadFileBaseService } from '@vesk-common/downloads/download-file-base.service';
import { HttpService } from '@vesk-common/http/http.service';

/** Files of an offer, for whoever reads it. */
@Injectable({ providedIn: 'root' })
export class ZelkDownloadFileService extends DownloadFileBaseService {
  constructor() {
    super(inject(HttpService));
  }
}
