import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { $api } from '@vesk-common-root/api';
import { invoicePdfUrl } from '../../services/fatture.service';
import { InvoiceDownloadErrorModalComponent } from '../modals/invoice-download-error/invoice-download-error-modal.component';

@Component({
  selector: 'zel-download-button',
  imports: [MatButton],
  template: `
    <button
      type="button"
      disabledInteractive
      [matButton]="isMobileApp ? 'tonal' : 'text'"
      [class.mobile-app]="isMobileApp"
      [disabled]="isDownloading()"
      (click)="downloadInvoice()"
    >
      {{ buttonLabel() }}
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }

    .mobile-app {
      flex: 1 1 200px;
      width: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceDownloadButtonComponent {
  readonly invoiceId = input.required<number>();
  readonly isDetail = input.required<boolean>();

  protected readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  protected readonly buttonLabel = computed(() =>
    this.isDetail() ? 'Scarica dettaglio' : 'Scarica fattura',
  );

  private readonly downloads = inject(DownloadFileService);
  private readonly dialog = inject(MatDialog);

  protected readonly isDownloading = signal(false);

  downloadInvoice(): void {
    if (this.isDownloading()) {
      return;
    }
    const end = () => this.isDownloading.set(false);
    this.isDownloading.set(true);
    const ended = this.downloads.downloadFile(
      $api`authorization/auth-operation-token?operationType=downloadfattura&operationData=${this.invoiceId()}`,
      null,
      (token) => invoicePdfUrl(token, this.isDetail()),
      (failure) => {
        end();
        this.dialog.open(InvoiceDownloadErrorModalComponent, { ...NOTICE_DIALOG, data: failure });
      },
    );
    ended.subscribe(end);
  }
}
