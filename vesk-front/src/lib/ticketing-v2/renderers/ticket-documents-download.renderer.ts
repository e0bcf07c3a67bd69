import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { DocumentActionComponent } from '@vesk-common/uploader/document-action.component';
import type { TicketDocumentsDownloadControl } from '@vesk-front/requests/models/ticket-documents-download.control';

/** The documents that the customer has to download, or may. */
@Component({
  selector: 'zel-ticket-documents-download-renderer',
  imports: [DocumentActionComponent, MatIcon],
  template: `
    <h3 class="ticket-downloads-label">{{ control.label }}</h3>
    <ul>
      @for (document of control.documents; track document) {
        @let isMissing = !control.isRead(document);
        @let isWrong = isMissing && isAsked();
        @let isBusy = control.downloading.has(document);
        <li
          class="zel-ticket-file-downloader file-box attached"
          [class.busy]="isBusy"
          [class.wrong]="isWrong"
        >
          <span>
            <b>
              @if (isWrong) {
                <mat-icon fontSet="material-icons-round">error</mat-icon>
              }
              {{ document.description }}
            </b>
            @if (isMissing) {
              <small>(download obbligatorio)</small>
            }
          </span>
          <zel-document-action
            class="whole-row"
            icon="get_app"
            tip="Download"
            [label]="'Scarica allegato ' + document.description"
            [disabled]="isBusy"
            (press)="control.download(document)"
          />
        </li>
      }
    </ul>
  `,
  styleUrl: '../../common/styles/document-boxes.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketDocumentsDownloadRenderer extends QorFormControlRendererBase<
  null,
  TicketDocumentsDownloadControl
> {
  protected readonly control = this._control;
  /** True once the customer has tried to send the request. */
  protected readonly isAsked = computed(() => this.control.state().touched);
}
