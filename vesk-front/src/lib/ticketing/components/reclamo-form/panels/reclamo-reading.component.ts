import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ReclamoDocuments } from '../reclamo-documents';

/** The documents that a customer reads before a request is sent. */
@Component({
  selector: 'zel-reclamo-reading',
  imports: [MatIcon, MatIconButton],
  template: `
    <ul>
      @for (document of documents().toRead(); track document.idMotiviReclamoDocumenti) {
        @let isUnread = isNew() && !!document.obbligatorio && !documents().isRead(document);
        <li [class.qor-invalid]="isUnread && documents().lacksReading()">
          <mat-icon fontSet="material-icons-round">attach_file</mat-icon>
          <span>
            {{ document.descrizione }}
            @if (isUnread) {
              <em>(download obbligatorio)</em>
            }
          </span>
          <button
            matIconButton
            type="button"
            [attr.aria-label]="'Scarica allegato ' + document.descrizione"
            [title]="'Scarica allegato ' + document.descrizione"
            (click)="documents().download(document.idMotiviReclamoDocumenti)"
          >
            <mat-icon fontSet="material-icons-round">get_app</mat-icon>
          </button>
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
