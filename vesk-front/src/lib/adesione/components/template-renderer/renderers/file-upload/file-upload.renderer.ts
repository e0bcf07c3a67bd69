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
import { FileDropDirective, FileSelectDirective } from '@vesk-common/uploader/file-sources';
import { ContractPapers, FileUploadConfig } from '../../../../services/contract-papers.service';
import { UPLOADING } from '../../../../utils/only-awaits';

const UNSENT: ValidationErrors = { unsent: true };

/** Papers that the customer sends with the contract. The control is true once the server has one. */
@Component({
  selector: 'zelk-file-upload-renderer',
  imports: [FileDropDirective, FileSelectDirective, LoadingBarsComponent, MatButton, MatIcon, MatIconButton],
  templateUrl: './file-upload.renderer.html',
  styleUrl: './file-upload.renderer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileUploadRenderer extends QorFieldBase<FileUploadConfig> {
  protected readonly slot = inject(ContractPapers).slotOf(this._config);
  protected readonly hasBaseDropZoneOver = signal(false);

  protected readonly hasFile = computed(() => this.slot.files().length > 0);
  protected readonly userCanAddFile = computed(
    () => !this._config.maxNumFile || this._config.maxNumFile > this.slot.files().length,
  );
  /** Who goes on would leave behind what isn't there yet. */
  private readonly waiting = computed(() =>
    this.slot.uploader.failed().length ? UNSENT : this.slot.isUploading() ? UPLOADING : null,
  );
  protected readonly isMissing = computed(() => this.showsError() && !this.hasFile() && !this.waiting());

  private readonly picker = viewChild.required<ElementRef<HTMLInputElement>>('picker');

  constructor() {
    super();
    const whenSent: ValidatorFn = () => this.waiting();
    this._control.addValidators([...(this._config.required ? [Validators.requiredTrue] : []), whenSent]);
    inject(DestroyRef).onDestroy(() => this._control.removeValidators(whenSent));
    effect(() => {
      this.waiting();
      untracked(() => this._control.revalidate());
    });
    effect(() => {
      const stored = this.slot.stored();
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
    this.hasBaseDropZoneOver.set(over && this.userCanAddFile());
  }
}
