import { Type, signal } from '@angular/core';
import { Observable } from 'rxjs';
import { ControlRenderConfig, QorFormControl } from '@qor/forms/form-control';
import { BusyItems } from '@vesk-common/downloads/busy-items';

export interface DownloadableDocument {
  id: number;
  description: string;
  /** The customer has to download it before sending the request. */
  required: boolean;
}

export interface TicketDocumentsDownloadConfig {
  label: string;
  /** The component that draws the control. */
  component: Type<unknown>;
  documents: readonly DownloadableDocument[];
  /** Emits when the download has ended. */
  onDownload(id: number): Observable<unknown>;
}

/** A list of documents to download. Its value is true once all required ones were downloaded. */
export class TicketDocumentsDownloadControl extends QorFormControl<boolean> {
  readonly documents = this.config.documents;
  readonly downloading = new BusyItems<DownloadableDocument>();
  private readonly downloaded = signal<ReadonlySet<DownloadableDocument>>(new Set());

  constructor(private readonly config: TicketDocumentsDownloadConfig) {
    super(
      config.documents.every(({ required }) => !required),
      config.label,
      rendererFor(config.component),
    );
    this.setValidators(({ value }) => (value ? null : { missingDownloads: true }));
  }

  isRead(document: DownloadableDocument): boolean {
    return !document.required || this.downloaded().has(document);
  }

  /** A document also counts as read when its download fails, because the customer can't help that. */
  download(document: DownloadableDocument): void {
    const download = () => this.config.onDownload(document.id);
    this.downloading.download(document, download).subscribe(() => {
      this.downloaded.update((downloaded) => new Set([...downloaded, document]));
      this.setValue(this.documents.every((one) => this.isRead(one)));
    });
  }
}

/** Draws a control with the same component whether it is read-only or not. */
export function rendererFor(component: Type<unknown>): ControlRenderConfig<null> {
  return { configuration: null, controlComponent: component, controlReadonlyComponent: component };
}
