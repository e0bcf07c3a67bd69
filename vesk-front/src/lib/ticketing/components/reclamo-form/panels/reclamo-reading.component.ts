/*
 * Renders the documents to download as a form control, with a note on each one that is still
 * unread. The control comes from the renderer base class and holds both the documents and the
 * knowledge of what was read; a press only calls its download. The note is there from the start,
 * but a row is marked as invalid only once the control is touched.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { DocumentActionComponent } from '@vesk-common/uploader/document-action.component';
import type { TicketDocumentsDownloadControl } from '@vesk-front/requests/models/ticket-documents-download.control';

/** The documents that a customer downloads before a request is sent. */
@Component({
  selector: 'zel-reclamo-reading',
  imports: [DocumentActionComponent, MatIcon],
  template: `
    <ul>
      @for (document of control.documents; track document) {
        @let isMissing = !control.isRead(document);
        <li [class.qor-invalid]="isMissing && control.state().touched">
          <mat-icon fontSet="material-icons-round">attach_file</mat-icon>
          <span>
            {{ document.description }}
            @if (isMissing) {
              <em>(download obbligatorio)</em>
            }
          </span>
          <zel-document-action
            class="whole-row"
            icon="get_app"
            [label]="'Scarica allegato ' + document.description"
            (press)="control.download(document)"
          />
        </li>
      }
    </ul>
  `,
  styleUrl: '../../../../common/styles/document-rows.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoReadingComponent extends QorFormControlRendererBase<
  null,
  TicketDocumentsDownloadControl
> {
  /**
   * Gives the template the control of the base class, with the type named above. The value type is
   * null: what counts is which documents were read, and isRead tells that.
   */
  protected readonly control = this._control;
}
