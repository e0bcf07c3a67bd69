import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { DownloadEnd } from '@vesk-common/downloads/download-file-base.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';

export interface ConsumiIndiciConfig {
  idIndice: number;
  nomeIndice: string;
  /** Period of the values: hours or months; days without it. */
  minPeriod?: 'hh' | 'MM' | null;
}

export interface ConsumiIndiciValore {
  descrizione: string;
  data: Date;
  valore: number;
  codUtility: string;
  unitMeasure: string;
}

/** Series of values that the retailer calculates from the customer's consumption. */
@Injectable({ providedIn: 'root' })
export class GraficiIndiciService {
  private readonly http = inject(AuthHttpService);
  private readonly downloads = inject(DownloadFileService);

  getConsumiIndiciConfig(): Observable<ConsumiIndiciConfig[] | null> {
    return this.http
      .get<VeskResponse<ConsumiIndiciConfig[]>>($api`consumiindici/configurations`)
      .pipe(veskResponseData);
  }

  getConsumiIndici(idIndice: number): Observable<ConsumiIndiciValore[] | null> {
    return this.http
      .get<VeskResponse<ConsumiIndiciValore[]>>($api`consumiindici`, { params: { idIndice } })
      .pipe(veskResponseData);
  }

  /** Downloads the values as a spreadsheet. */
  downloadConsumiIndici(idIndice: number): Observable<DownloadEnd> {
    return this.downloads.downloadFile($api`consumiindici/excel`, { idIndice: String(idIndice) });
  }
}
