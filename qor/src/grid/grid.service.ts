import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { WindowRef } from '../core/window-ref';

@Injectable({ providedIn: 'root' })
export class QorGridService {
  /** Makes every container measure itself again. Emit it after hidden content is shown. */
  readonly SizeChanged = new Subject<void>();

  constructor() {
    inject(WindowRef).width$.subscribe(() => this.SizeChanged.next());
  }
}
