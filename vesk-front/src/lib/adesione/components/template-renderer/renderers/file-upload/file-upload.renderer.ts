/*
 * Draws an upload field and keeps its control in line with an upload slot. The slot comes from
 * `ContractUploads` and holds the files, the running and failed uploads and the refusals, so the
 * component itself keeps little state. One effect revalidates the control when the upload state
 * changes, and another sets its value from the stored list.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { QorFieldBase } from '@qor/forms/fields/field-base';
import { LoadingBarsComponent } from '@vesk-common/loading/components/loading-bars/loading-bars.component';
import { UPLOAD_FAILED } from '@vesk-common/uploader/document-uploader';
import { FileDropDirective, FileSelectDirective } from '@vesk-common/uploader/file-sources';
import { ContractUploads, FileUploadConfig } from '../../../../services/contract-uploads.service';
import { UPLOADING } from '../../../../utils/pending-errors';

const UNSENT: ValidationErrors = { unsent: true };

/** Files that the customer uploads with the contract. The control is true if the server has at least one. */
@Component({
  selector: 'zelk-file-upload-renderer',
  imports: [FileDropDirective, FileSelectDirective, LoadingBarsComponent, MatButton, MatIcon, MatIconButton],
  templateUrl: './file-upload.renderer.html',
  styleUrl: './file-upload.renderer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileUploadRenderer extends QorFieldBase<FileUploadConfig> {
  protected readonly slot = inject(ContractUploads).slotOf(this._config);
  protected readonly hasBaseDropZoneOver = signal(false);
  protected readonly UPLOAD_FAILED = UPLOAD_FAILED;

  protected readonly hasFile = computed(() => this.slot.files().length > 0);
  /**
   * Without a limit, or with 0, files can be added freely. With a limit of 3, two files leave room
   * for one more and three do not.
   */
  protected readonly userCanAddFile = computed(
    () => !this._config.maxNumFile || this._config.maxNumFile > this.slot.files().length,
  );
  /** Keeps the customer on this step while a file is being uploaded or has failed. */
  private readonly pendingError = computed(() =>
    this.slot.uploader.failed().length ? UNSENT : this.slot.isUploading() ? UPLOADING : null,
  );
  /**
   * While the list loads, or an upload runs or has failed, the field is not reported as missing,
   * since another state explains the empty list.
   */
  protected readonly isMissing = computed(
    () => this.showsError() && !this.hasFile() && !this.pendingError() && !this.slot.isLoading(),
  );

  private readonly picker = viewChild.required<ElementRef<HTMLInputElement>>('picker');

  constructor() {
    super();
    const allSent: ValidatorFn = () => this.pendingError();
    this._control.addValidators([...(this._config.required ? [Validators.requiredTrue] : []), allSent]);
    // The validator reads the signals of this instance, so a control that outlives the component
    // must not keep it.
    inject(DestroyRef).onDestroy(() => this._control.removeValidators(allSent));
    effect(() => {
      // Read just to make the effect depend on it. The revalidation is untracked, so signals read
      // by validators do not become dependencies.
      this.pendingError();
      untracked(() => this._control.revalidate());
    });
    effect(() => {
      const stored = this.slot.stored();
      // An unknown list leaves the control alone, while an empty array is truthy and sets it to
      // false.
      if (stored) {
        untracked(() => this._control.setValue(stored.length > 0));
      }
    });
    this.subscribe(this.slot.followStored());
  }

  openFileInput(): void {
    this.slot.refusals.set([]);
    this.picker().nativeElement.click();
  }

  fileOver(over: boolean): void {
    this.slot.refusals.set([]);
    // A full field does not light up under a dragged file.
    this.hasBaseDropZoneOver.set(over && this.userCanAddFile());
  }
}
