import { Injectable, inject } from '@angular/core';
import { DownloadFileBaseService } from './download-file-base.service';
import { HttpService } from '../http/http.service';

/** The archive of bills that a link in an e-mail opens, perhaps where nobody is signed in. */
@Injectable({ providedIn: 'root' })
export class DownloadZipFattureService extends DownloadFileBaseService {
  constructor() {
    super(inject(HttpService));
  }
}
