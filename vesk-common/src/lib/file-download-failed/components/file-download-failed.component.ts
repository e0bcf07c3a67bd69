import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells that a file can't be had at the moment. */
@Component({
  selector: 'zel-file-download-failed-error-modal',
  imports: [NoticeComponent],
  template: `
    <zel-notice
      header="File non trovato!"
      message="Il file al momento non è disponibile, riprova più tardi."
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileDownloadFailedErrorModalComponent {}
