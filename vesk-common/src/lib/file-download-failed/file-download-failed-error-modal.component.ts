/*
 * A component that renders nothing, under the download notice's selector and class name.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'zel-file-download-failed-error-modal',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileDownloadFailedErrorModalComponent {}
