import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { DocumentActionComponent } from '@vesk-common/uploader/document-action.component';
import { ReclamoDocuments } from '../reclamo-documents';

/** The documents that a customer reads before a request is sent. */
@Component({
  selector: 'zel-reclamo-reading',
  imports: [DocumentActionComponent, MatIcon],
  template: `
    <ul>
      @for (document of documents().toRead; track document.idMotiviReclamoDocumenti) {
        @let isUnread = isNew() && !!document.obbligatorio && !documents().isRead(document);
        <li [class.qor-invalid]="isUnread && documents().lacksReading()">
          <mat-icon fontSet="material-icons-round">attach_file</mat-icon>
          <span>
            {{ document.descrizione }}
            @if (isUnread) {
              <em>(download obbligatorio)</em>
            }
          </span>
          <zel-document-action
            icon="get_app"
            [label]="'Scarica allegato ' + document.descrizione"
            (press)="documents().download(document.idMotiviReclamoDocumenti)"
          />
        </li>
      }
    </ul>
  `,
  styleUrl: './document-rows.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoReadingComponent {
  readonly documents = input.required<ReclamoDocuments>();
  readonly isNew = input.required<boolean>();
}
