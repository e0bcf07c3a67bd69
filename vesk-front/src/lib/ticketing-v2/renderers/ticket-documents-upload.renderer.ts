import { ChangeDetectionStrategy, Component, Injector, afterNextRender, inject } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { DocumentActionComponent } from '@vesk-common/uploader/document-action.component';
import { UPLOAD_FAILED } from '@vesk-common/uploader/document-uploader';
import { FileSelectDirective } from '@vesk-common/uploader/file-sources';
import type { TicketDocumentsUploadControl } from '@vesk-front/requests/models/ticket-documents-upload.control';

/** The uploads of a request, by kind of document: uploaded files, running uploads and failed ones. */
@Component({
  selector: 'zel-ticket-documents-upload',
  imports: [DocumentActionComponent, FileSelectDirective, MatIcon],
  templateUrl: './ticket-documents-upload.renderer.html',
  styleUrl: '../../common/styles/document-boxes.scss',
  host: { 'aria-live': 'polite' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketDocumentsUploadRenderer extends QorFormControlRendererBase<
  null,
  TicketDocumentsUploadControl
> {
  protected readonly control = this._control;
  protected readonly UPLOAD_FAILED = UPLOAD_FAILED;

  private readonly injector = inject(Injector);

  /** Scrolls to the end of a list after the customer has chosen a file for it. */
  protected showEnd(list: HTMLElement): void {
    const scroll = () => list.lastElementChild?.scrollIntoView({ block: 'nearest' });
    afterNextRender(scroll, { injector: this.injector });
  }
}
