import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  viewChild,
} from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { DocumentActionComponent } from '@vesk-common/uploader/document-action.component';
import { UPLOAD_FAILED } from '@vesk-common/uploader/document-uploader';
import { FileSelectDirective } from '@vesk-common/uploader/file-sources';
import type { TicketDocumentsUploadControl } from '@vesk-front/requests/models/ticket-documents-upload.control';

/** The documents of a request: the kinds that its type asks for, the uploaded files, and those that wait. */
@Component({
  selector: 'zel-reclamo-uploads',
  imports: [DocumentActionComponent, FileSelectDirective, MatIcon],
  templateUrl: './reclamo-uploads.component.html',
  styleUrl: '../../../../common/styles/document-rows.scss',
  host: { 'aria-live': 'polite' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoUploadsComponent extends QorFormControlRendererBase<null, TicketDocumentsUploadControl> {
  protected readonly control = this._control;
  protected readonly UPLOAD_FAILED = UPLOAD_FAILED;

  protected readonly uploaded = computed(() =>
    this.control.state().value.filter((document) => !this.control.kindOf(document)?.hidden),
  );

  private readonly waiting = viewChild<ElementRef<HTMLElement>>('waiting');

  constructor() {
    super();
    // A chosen file is listed below all kinds of documents, where the customer may not see it.
    afterRenderEffect(() => {
      if (this.control.waiting().length) {
        this.waiting()?.nativeElement.scrollIntoView({ block: 'nearest' });
      }
    });
  }
}
