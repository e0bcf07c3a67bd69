/*
 * Connects an upload queue to a form control, so that the form sees the chosen file as its value.
 * The queue drives the control: an effect copies its first file, and a refused file becomes an
 * error on the control.
 */
import { ChangeDetectionStrategy, Component, effect } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { QorFieldBase } from '@qor/forms/fields/field-base';
import { DocumentActionComponent } from '@vesk-common/uploader/document-action.component';
import { FileSelectDirective } from '@vesk-common/uploader/file-sources';
import { UploadQueue } from '@vesk-common/uploader/upload-queue';
import { uploadRefusal } from '@vesk-common/uploader/upload-refusal';

/** The field for a queue of one file. */
@Component({
  selector: 'zel-file-field',
  imports: [DocumentActionComponent, FileSelectDirective, MatIcon],
  templateUrl: './file-field.component.html',
  styleUrl: '../../../../common/styles/document-boxes.scss',
  host: { 'aria-live': 'polite' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileField extends QorFieldBase<UploadQueue> {
  constructor() {
    super();
    // An empty queue gives null, so removing the file also clears the value.
    effect(() => this._control.setValue(this._config.files().at(0) ?? null));
    // The spread keeps the queue's other handlers; one already set for onFileRefused is replaced.
    this._config.events = { ...this._config.events, onFileRefused: () => this.refuse() };
  }

  private refuse(): void {
    // Set by hand, so the error lasts until the control is validated again, for example by the
    // next setValue.
    this._control.setErrors({ custom: { text: uploadRefusal('FileExtensionNotSupported', {}) } });
    this._control.markAsTouched();
  }
}
