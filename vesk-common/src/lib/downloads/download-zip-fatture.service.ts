import { Injectable, inject } from '@angular/core';
import { DownloadFileBaseService } from './download-file-base.service';
import { HttpService } from '../http/http.service';

/** Downloads the archive of bills that a mailed link opens. Needs no session. */
@Injectable({ providedIn: 'root' })
export class DownloadZipFattureService extends DownloadFileBaseService {
  constructor() {
    super(inject(HttpService));
  }
}
