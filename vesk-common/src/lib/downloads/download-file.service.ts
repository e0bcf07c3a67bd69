import { Injectable, inject } from '@angular/core';
import { AuthHttpService } from '../http/auth-http.service';
import { DownloadFileBaseService } from './download-file-base.service';

/** Downloads files of the signed-in customer. */
@Injectable({ providedIn: 'root' })
export class DownloadFileService extends DownloadFileBaseService {
  constructor() {
    super(inject(AuthHttpService));
  }
}
