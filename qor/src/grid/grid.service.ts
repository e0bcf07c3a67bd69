import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { WindowRef } from '../core/window-ref';

@Injectable({ providedIn: 'root' })
export class QorGridService {
  /** Makes every container measure itself again. Whoever shows what was hidden fires it. */
  readonly SizeChanged = new Subject<void>();

  constructor() {
    inject(WindowRef).width$.subscribe(() => this.SizeChanged.next());
  }
}
