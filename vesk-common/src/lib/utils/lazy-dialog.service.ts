import { Injectable, Injector, Type, inject } from '@angular/core';
import type { MatDialogConfig, MatDialogRef } from '@angular/material/dialog';

/**
 * Opens dialogs for what runs from the start on. With `MatDialog` itself the kit's dialogs, overlays and
 * scrolling would load before the first screen.
 */
@Injectable({ providedIn: 'root' })
export class LazyDialog {
  private readonly injector = inject(Injector);

  async open<T>(load: () => Promise<Type<T>>, config?: MatDialogConfig): Promise<MatDialogRef<T>> {
    const [component, { MatDialog }] = await Promise.all([load(), import('@angular/material/dialog')]);
    return this.injector.get(MatDialog).open(component, config);
  }
}
