import { Directive, ElementRef, inject, input, output } from '@angular/core';
import { UploadQueue } from './upload-queue';

/** A file picker that adds the chosen files to a queue. */
@Directive({
  selector: 'input[type=file][veskFileSelect]',
  host: { '(change)': 'choose()' },
})
export class FileSelectDirective {
  readonly veskFileSelect = input.required<UploadQueue>();

  private readonly picker: HTMLInputElement = inject(ElementRef).nativeElement;

  protected choose(): void {
    this.veskFileSelect().add(this.picker.files ?? []);
    // Otherwise choosing the same file again would emit no event.
    this.picker.value = '';
  }
}

/** Adds files that are dropped on the element to a queue. */
@Directive({
  selector: '[veskFileDrop]',
  host: {
    '(dragover)': 'over($event)',
    '(dragleave)': 'fileOver.emit(false)',
    '(drop)': 'drop($event)',
  },
})
export class FileDropDirective {
  readonly veskFileDrop = input.required<UploadQueue>();
  readonly fileOver = output<boolean>();

  protected over(event: DragEvent): void {
    if (event.dataTransfer?.types.includes('Files')) {
      event.preventDefault();
      this.fileOver.emit(true);
    }
  }

  protected drop(event: DragEvent): void {
    event.preventDefault();
    this.fileOver.emit(false);
    this.veskFileDrop().add(event.dataTransfer?.files ?? []);
  }
}
