import { Directive, ElementRef, inject, input, output } from '@angular/core';
import { UploadQueue } from './upload-queue';

/** A file picker that adds the chosen files to a queue. */
@Directive({
  selector: 'input[type=file][veskFileSelect]',
  host: { '(click)': 'open($event)', '(change)': 'choose()' },
})
export class FileSelectDirective {
  readonly veskFileSelect = input.required<UploadQueue>();

  private readonly picker: HTMLInputElement = inject(ElementRef).nativeElement;

  /** The second click of a double click would open another window, and the browser would drop the first one's file. */
  protected open(click: MouseEvent): void {
    if (click.detail > 1) {
      click.preventDefault();
    }
  }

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
    '(dragenter)': 'over($event)',
    '(dragover)': 'over($event)',
    '(dragleave)': 'leave($event)',
    '(drop)': 'drop($event)',
  },
})
export class FileDropDirective {
  readonly veskFileDrop = input.required<UploadQueue>();
  readonly fileOver = output<boolean>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected over(event: DragEvent): void {
    if (event.dataTransfer?.types.includes('Files')) {
      event.preventDefault();
      this.fileOver.emit(true);
    }
  }

  /** The browser also sends this event when the pointer moves to another element inside this one. */
  protected leave({ relatedTarget }: DragEvent): void {
    if (!this.element.contains(relatedTarget as Node | null)) {
      this.fileOver.emit(false);
    }
  }

  protected drop(event: DragEvent): void {
    event.preventDefault();
    this.fileOver.emit(false);
    this.veskFileDrop().add(event.dataTransfer?.files ?? []);
  }
}
