import { DOCUMENT, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, Observable, debounceTime, fromEvent } from 'rxjs';

const RESIZE_PAUSE = 300;

@Injectable({ providedIn: 'root' })
export class WindowRef {
  readonly nativeWindow = inject(DOCUMENT).defaultView as Window;

  private readonly width = new BehaviorSubject(this.nativeWindow.innerWidth);

  /** The window's width, at once and after each burst of resizing. */
  readonly width$: Observable<number> = this.width.asObservable();

  constructor() {
    fromEvent(this.nativeWindow, 'resize')
      .pipe(debounceTime(RESIZE_PAUSE), takeUntilDestroyed())
      .subscribe(() => this.width.next(this.nativeWindow.innerWidth));
  }
}
