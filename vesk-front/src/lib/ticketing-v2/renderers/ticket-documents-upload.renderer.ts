import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { Observable, delay, take } from 'rxjs';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { ControlRenderConfig } from '@qor/forms/form-control';
import { FileSelectDirective } from '@vesk-common/uploader/file-sources';
import { UploadedDocument } from '../models/uploaded-document';
import { DocumentUploader, UploaderConfig } from '../services/document-uploader';
import { BusyItems } from '../utils/busy-items';
import { uploadRefusal } from '../utils/upload-refusal';
import { DocumentActionComponent } from './document-action.component';

export interface TicketDocumentsUploadConfig {
  label: string;
  /** What the server has already. */
  uploadedDocuments: readonly UploadedDocument[];
  /** One for each kind of document. */
  uploadersConfiguration: readonly UploaderConfig[];
  /** What the header `Authorization` holds. */
  authTokenFactory(): Observable<string>;
  onDownload(document: UploadedDocument): Observable<unknown>;
  onDelete(document: UploadedDocument): Observable<unknown>;
}

/** So that a download that ends at once can be seen. */
const RELEASE_DELAY = 100;

/** The papers of a request: each goes to the server as soon as it is chosen. The control holds those that are there. */
@Component({
  selector: 'zel-ticket-documents-upload',
  imports: [DocumentActionComponent, FileSelectDirective, MatIcon],
  templateUrl: './ticket-documents-upload.renderer.html',
  styleUrls: ['../../ticketing/components/reclamo-form/panels/document-rows.scss', './ticket-documents.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketDocumentsUploadRenderer extends QorFormControlRendererBase<
  TicketDocumentsUploadConfig,
  readonly UploadedDocument[] | null
> {
  private readonly documents = signal(this._control.value ?? this._config.uploadedDocuments);
  protected readonly uploaders = this._config.uploadersConfiguration.map((kind) => this.createUploader(kind));
  /** What went wrong, by kind of document. */
  protected readonly messages = signal<Readonly<Record<string, string>>>({});
  /** On their way to the customer, or being deleted. */
  protected readonly busy = new BusyItems<UploadedDocument>();

  protected readonly isReadonly = computed(() => {
    this._control.checked();
    return this._control.readonly() || this._control.disabled;
  });
  /** The customer has tried to go on. */
  protected readonly isAsked = computed(() => {
    this._control.checked();
    return this._control.dirty && !this._control.readonly();
  });

  constructor() {
    super();
    this._control.setValidators([
      () => (this.uploaders.every((uploader) => this.isValid(uploader)) ? null : { missingUploads: true }),
      () => (this.uploaders.some(isWaiting) ? { uploadingQueue: true } : null),
      () => (this.uploaders.some(({ isUploading }) => isUploading) ? { isUploading: true } : null),
    ]);
    this.updateValue();
  }

  protected find({ uploaderId }: DocumentUploader): UploadedDocument[] {
    return this.documents().filter((document) => document.uploaderId === uploaderId);
  }

  protected isValid(uploader: DocumentUploader): boolean {
    return !uploader.required || this.find(uploader).length > 0;
  }

  protected download(document: UploadedDocument): void {
    const download = () => this._config.onDownload(document).pipe(take(1), delay(RELEASE_DELAY));
    this.subscribe(this.busy.run(document, download));
  }

  protected delete(document: UploadedDocument): void {
    const { uploaderId } = document;
    this.say(uploaderId, '');
    this.busy
      .run(document, () => this._config.onDelete(document).pipe(take(1)))
      .subscribe({
        next: () => {
          this.documents.update((documents) => documents.filter((one) => one !== document));
          this.updateValue();
        },
        error: () => this.say(uploaderId, 'Il documento non è stato eliminato, riprova'),
      });
  }

  protected discard(uploader: DocumentUploader, file: File): void {
    uploader.discard(file);
    this.updateValue();
  }

  private upload(): void {
    this._config
      .authTokenFactory()
      .pipe(take(1))
      .subscribe({
        next: (authToken) => this.uploaders.forEach((uploader) => uploader.upload(authToken)),
        error: () => this.uploaders.forEach((uploader) => uploader.giveUp()),
      });
  }

  private createUploader(config: UploaderConfig): DocumentUploader {
    const { uploaderId } = config;
    const uploader: DocumentUploader = new DocumentUploader(
      { ...config, uploadedFilesCount: () => this.find(uploader).length },
      {
        afterAddingFile: () => {
          this.say(uploaderId, '');
          this.updateValue();
          this.upload();
        },
        onAddingFileFailed: (code) => this.say(uploaderId, uploadRefusal(code, config)),
        onSuccessItem: (document) => {
          this.documents.update((documents) => [...documents, document]);
          this.updateValue();
        },
        onErrorItem: () => this.updateValue(),
        onUploadComplete: () => this.updateValue(),
      },
    );
    return uploader;
  }

  private updateValue(): void {
    this._control.setValue([...this.documents()].sort((one, other) => one.uploaderId - other.uploaderId));
  }

  private say(uploaderId: number, message: string): void {
    this.messages.update((messages) => ({ ...messages, [uploaderId]: message }));
  }
}

/** Also for another try. */
function isWaiting({ uploaderAttribute, failed }: DocumentUploader): boolean {
  return uploaderAttribute.files().length + failed().length > 0;
}

export function renderTicketDocumentsUpload(
  configuration: TicketDocumentsUploadConfig,
): ControlRenderConfig<TicketDocumentsUploadConfig> {
  return {
    configuration,
    controlComponent: TicketDocumentsUploadRenderer,
    controlReadonlyComponent: TicketDocumentsUploadRenderer,
  };
}
