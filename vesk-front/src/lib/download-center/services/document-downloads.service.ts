import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { DownloadCenterFile } from '../models/download-center-file';
import { DownloadCenterService } from './download-center.service';

/** The key of a download of several documents. */
const ARCHIVE = 'archive';

/**
 * Downloads documents, each once although its button may be pressed again. Each screen provides its own instance,
 * because phones may never report the end of a download: a new screen can download again.
 */
@Injectable()
export class DocumentDownloads {
  private readonly service = inject(DownloadCenterService);
  private readonly auth = inject(Store).selectSignal(getAuth);
  /** Running downloads, by `fileToken`. */
  private readonly underway = new BusyItems<string>();

  /** True while several documents are being downloaded together. */
  readonly isDownloadingAll = computed(() => this.underway.has(ARCHIVE));

  /** Downloads a document for its customer record, or for that of the user. */
  download({ idAnagrafica, fileToken }: DownloadCenterFile): void {
    const file = { idAnagrafica: idAnagrafica || this.ownRecord(), fileToken };
    this.underway.run(fileToken, () => this.service.downloadFile(file)).subscribe();
  }

  /** Downloads several documents in one file, always for the customer record of the user. */
  downloadAll(files: readonly DownloadCenterFile[]): void {
    const fileTokens = files.map(({ fileToken }) => fileToken);
    const request = { idAnagrafica: this.ownRecord(), fileTokens };
    this.underway.run(ARCHIVE, () => this.service.downloadBulkFiles(request)).subscribe();
  }

  private ownRecord(): number {
    return this.auth().user?.idAnagrafica ?? 0;
  }
}
