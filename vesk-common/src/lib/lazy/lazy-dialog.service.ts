import { Injectable, Injector, Type, inject } from '@angular/core';
import type { MatDialog, MatDialogConfig, MatDialogRef } from '@angular/material/dialog';

/**
 * Opens dialogs for code that runs at the start. `MatDialog` is loaded with the first dialog, because it would delay
 * the first screen.
 */
@Injectable({ providedIn: 'root' })
export class LazyDialog {
  private readonly injector = inject(Injector);

  async open<T>(load: () => Promise<Type<T>>, config?: MatDialogConfig): Promise<MatDialogRef<T>> {
    const [component, dialogs] = await Promise.all([load(), this.load()]);
    return dialogs.open(component, config);
  }

  async closeAll(): Promise<void> {
    (await this.load()).closeAll();
  }

  /** Material's dialog service. */
  async load(): Promise<MatDialog> {
    const { MatDialog } = await import('@angular/material/dialog');
    return this.injector.get(MatDialog);
  }
}
