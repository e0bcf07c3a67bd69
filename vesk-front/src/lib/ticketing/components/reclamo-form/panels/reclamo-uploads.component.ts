import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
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
    this.control.documentRows().filter((document) => !this.control.kindOf(document)?.hidden),
  );

  private readonly waiting = viewChild<ElementRef<HTMLElement>>('waiting');
  private readonly injector = inject(Injector);

  /** Scrolls to a chosen file, because it is listed below all kinds of documents. */
  protected showWaiting(): void {
    const scroll = () => this.waiting()?.nativeElement.scrollIntoView({ block: 'nearest' });
    afterNextRender(scroll, { injector: this.injector });
  }
}
