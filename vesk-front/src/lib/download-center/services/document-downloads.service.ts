import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { getAuth } from '@vesk-common/auth/store-keys';
import { DownloadCenterFile } from '../models/download-center-file';
import { DownloadCenterService } from './download-center.service';

/** Stands for several documents in one file. */
const ARCHIVE = 'archive';

/**
 * Hands documents to the customer, each once however often it is pressed meanwhile. Every screen provides its own,
 * so that a download whose end the phone doesn't tell keeps nobody from the next one for long.
 */
@Injectable()
export class DocumentDownloads {
  private readonly service = inject(DownloadCenterService);
  private readonly auth = inject(Store).selectSignal(getAuth);
  /** By the token of the document. */
  private readonly underway = new BusyItems<string>();

  /** Several documents are on their way. */
  readonly isDownloadingAll = computed(() => this.underway.has(ARCHIVE));

  /** For the record that the document belongs to, or else the customer's own. */
  download({ idAnagrafica, fileToken }: DownloadCenterFile): void {
    const file = { idAnagrafica: idAnagrafica || this.ownRecord(), fileToken };
    this.underway.run(fileToken, () => this.service.downloadFile(file)).subscribe();
  }

  /** In one file, for the customer's own record, whoever the documents belong to. */
  downloadAll(files: readonly DownloadCenterFile[]): void {
    const fileTokens = files.map(({ fileToken }) => fileToken);
    const request = { idAnagrafica: this.ownRecord(), fileTokens };
    this.underway.run(ARCHIVE, () => this.service.downloadBulkFiles(request)).subscribe();
  }

  private ownRecord(): number {
    return this.auth().user?.idAnagrafica ?? 0;
  }
}
