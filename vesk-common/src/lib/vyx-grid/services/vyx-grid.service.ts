import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { WindowRef } from '@vesk-common/utils/windowref';

@Injectable({ providedIn: 'root' })
export class VyxGridService {
  /** Makes every container measure itself again. Whoever shows what was hidden fires it. */
  readonly SizeChanged = new Subject<void>();

  constructor() {
    inject(WindowRef).width$.subscribe(() => this.SizeChanged.next());
  }
}
