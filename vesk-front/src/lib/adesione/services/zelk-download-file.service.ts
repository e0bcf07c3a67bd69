import { Injectable, inject } from '@angular/core';
import { DownloadFileBaseService } from '@vesk-common/downloads/download-file-base.service';
import { HttpService } from '@vesk-common/http/http.service';

/** Downloads the files of an offer. This needs no signed-in user. */
@Injectable({ providedIn: 'root' })
export class ZelkDownloadFileService extends DownloadFileBaseService {
  constructor() {
    super(inject(HttpService));
  }
}
