/*
 * Lets the customer download a document of the offer and sets the control to true once the
 * download is reported as delivered. A press gives the download service a token request, a
 * function that builds the file's address from the returned token, and a failure handler. A
 * failure and an end both clear `isDownloading`, but just 'delivered' passes the filter and
 * reaches the control.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { filter, tap } from 'rxjs';
import { QorFieldBase } from '@qor/forms/fields/field-base';
import { ZelkTokenService } from '@vesk-common/adesione/providers/token.service';
import { FileDownloadFailed } from '@vesk-common/downloads/download-file.actions';
import { $api } from '@vesk-common-root/api';
import { ZelkDownloadFileService } from '../../../../services/zelk-download-file.service';
import { selectConfigState } from '../../../../stores/adesione-store/adesione.selectors';

interface FileDownloadConfig {
  /** The id of the element in the template. */
  id: string;
  name?: string;
  description?: string;
  /** True if the customer must download the file before the next step. */
  required?: boolean;
}

/** A document of the offer. The control is true after the download. */
@Component({
  selector: 'zelk-file-download-renderer',
  templateUrl: './file-download.renderer.html',
  styleUrl: './file-download.renderer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileDownloadRenderer extends QorFieldBase<FileDownloadConfig> {
  private readonly files = inject(ZelkDownloadFileService);
  private readonly client = inject(ZelkTokenService);
  private readonly store = inject(Store);
  private readonly config = this.store.selectSignal(selectConfigState);

  protected readonly isDownloading = signal(false);

  constructor() {
    super();
    if (this._config.required) {
      this._control.addValidators(Validators.requiredTrue);
      // A new validator does not recompute the validity in Angular forms. Without this step, a
      // required document could count as valid before its download.
      this._control.revalidate();
    }
  }

  onDownload(): void {
    const { _control: control, _config } = this;
    const { clientId, fingerprint } = this.client;
    // The token goes into the operation data and into the address: for the offer `casa` and the
    // document `id1`, the data is `casa:id1`.
    const offer = this.config()?.adesione.token;
    this.isDownloading.set(true);
    this.files
      .downloadFile(
        $api`authorization/zelk-auth-operation-token`,
        {
          clientId,
          fingerprint,
          operationType: 'zelk-attachment-download',
          operationData: `${offer}:${_config.id}`,
        },
        ({ access_token }) => $api`contracts/tokens/${offer}/attachments/${_config.id}?token=${access_token}`,
        (failure) => {
          // The value stays as it was, so a document delivered earlier still counts. The touched
          // mark lets a required control show its error.
          this.isDownloading.set(false);
          control.markAsTouched();
          this.store.dispatch(new FileDownloadFailed(failure));
        },
      )
      .pipe(
        tap(() => this.isDownloading.set(false)),
        filter((reason) => reason === 'delivered'),
      )
      .subscribe(() => {
        control.markAsTouched();
        control.markAsDirty();
        control.setValue(true);
      });
  }
}
