import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { DocumentActionComponent } from '@vesk-common/uploader/document-action.component';
import { readExtensions } from '@vesk-common/uploader/document-uploader';
import { FileSelectDirective } from '@vesk-common/uploader/file-sources';
import { ReclamoDocuments } from '../reclamo-documents';

/** The papers of the customer: which are wanted, which the server has, and which go with the next save. */
@Component({
  selector: 'zel-reclamo-uploads',
  imports: [DocumentActionComponent, FileSelectDirective, MatIcon],
  templateUrl: './reclamo-uploads.component.html',
  styleUrl: './document-rows.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoUploadsComponent {
  readonly documents = input.required<ReclamoDocuments>();
  readonly isView = input.required<boolean>();

  protected readonly extensionsOf = readExtensions;
  protected readonly accept = (text?: string | null) =>
    this.extensionsOf(text)
      .map((extension) => `.${extension}`)
      .join(',');
}
