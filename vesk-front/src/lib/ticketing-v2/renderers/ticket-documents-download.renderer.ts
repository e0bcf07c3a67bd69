import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { Observable, delay, take } from 'rxjs';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { ControlRenderConfig } from '@qor/forms/form-control';
import { BusyItems } from '../utils/busy-items';
import { DocumentActionComponent } from './document-action.component';

export interface DownloadableDocument {
  id: number;
  description: string;
  /** It has to be read before the request goes on. */
  required: boolean;
}

export interface TicketDocumentsDownloadConfig {
  label: string;
  documents: readonly DownloadableDocument[];
  /** Tells whether the download went through. */
  onDownload(id: number): Observable<boolean>;
}

/** So that a download that ends at once can be seen. */
const RELEASE_DELAY = 100;

/** The documents that a request type gives to read. The control holds whether those that have to be read were. */
@Component({
  selector: 'zel-ticket-documents-download-renderer',
  imports: [DocumentActionComponent],
  template: `
    <h3>{{ _config.label }}</h3>
    <ul>
      @for (document of _config.documents; track document) {
        @let isMissing = !isValid(document);
        @let isBusy = downloading.has(document);
        <li class="box" [class.busy]="isBusy" [class.wrong]="isMissing && isAsked()">
          <span>
            <b>{{ document.description }}</b>
            @if (isMissing) {
              <small>(download obbligatorio)</small>
            }
          </span>
          <zel-document-action
            icon="get_app"
            tip="Download"
            [label]="'Scarica allegato ' + document.description"
            [disabled]="isBusy"
            (press)="download(document)"
          />
        </li>
      }
    </ul>
  `,
  styleUrls: ['../../ticketing/components/reclamo-form/panels/document-rows.scss', './ticket-documents.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketDocumentsDownloadRenderer extends QorFormControlRendererBase<
  TicketDocumentsDownloadConfig,
  boolean | null
> {
  /** Whoever comes back to a form has read them. */
  private readonly downloaded = signal<ReadonlySet<DownloadableDocument>>(
    new Set(this._control.value ? this._config.documents : []),
  );
  protected readonly downloading = new BusyItems<DownloadableDocument>();

  /** The customer has tried to go on. */
  protected readonly isAsked = computed(() => {
    this._control.checked();
    return this._control.dirty;
  });

  constructor() {
    super();
    this._control.setValidators(() => (this.areAllValid() ? null : { missingDownloads: true }));
    this.updateValue();
  }

  protected isValid(document: DownloadableDocument): boolean {
    return !document.required || this.downloaded().has(document);
  }

  protected download(document: DownloadableDocument): void {
    const download = () => this._config.onDownload(document.id).pipe(take(1), delay(RELEASE_DELAY));
    this.subscribe(this.downloading.run(document, download), (isDownloaded) => {
      if (isDownloaded) {
        this.downloaded.update((downloaded) => new Set([...downloaded, document]));
        this.updateValue();
      }
    });
  }

  private areAllValid(): boolean {
    return this._config.documents.every((document) => this.isValid(document));
  }

  private updateValue(): void {
    this._control.setValue(this.areAllValid());
  }
}

export function renderTicketDocumentsDownload(
  configuration: TicketDocumentsDownloadConfig,
): ControlRenderConfig<TicketDocumentsDownloadConfig> {
  return {
    configuration,
    controlComponent: TicketDocumentsDownloadRenderer,
    controlReadonlyComponent: TicketDocumentsDownloadRenderer,
  };
}
