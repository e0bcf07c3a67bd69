/*
 * Opens the export dialog through Material's dialog service and reads it from the document,
 * because it is not rendered inside a fixture. One test feeds progress and message through
 * subjects, the other lets the signal of a finished download close the dialog.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Subject } from 'rxjs';
import { IOS_DOWNLOAD_READY } from '@vesk-common/downloads/ios-view-file.component';
import { ExcelDialogComponent, ExcelDialogData } from './excel-dialog.component';

describe('the dialog of a running export', () => {
  const open = (data?: ExcelDialogData) => TestBed.inject(MatDialog).open(ExcelDialogComponent, { data });
  const shown = () => {
    // Without a fixture, the whole application has to be checked for the dialog to render its
    // latest values.
    TestBed.tick();
    return document.querySelector('zel-excel-dialog');
  };

  it('shows the progress of the export', () => {
    const [loadingProgress$, loadingMessage$] = [new Subject<number>(), new Subject<string>()];
    open({ loadingProgress$, loadingMessage$, hasALotOfSedi: true });
    expect(shown()?.textContent).toContain('Non lasciare questa pagina');
    // The subject has not emitted yet, so the progress is still undefined and there is no bar.
    expect(shown()?.querySelector('mat-progress-bar')).toBeNull();
    loadingProgress$.next(40);
    loadingMessage$.next('Fase 2');
    expect(shown()?.querySelector('mat-progress-bar')?.getAttribute('aria-valuenow')).toBe('40');
    expect(shown()?.textContent).toContain('Fase 2');
  });

  it('closes when the file is ready to be shown', () => {
    const dialog = open();
    const closed = vi.fn();
    dialog.beforeClosed().subscribe(closed);
    expect(shown()?.textContent).not.toContain('Non lasciare');
    IOS_DOWNLOAD_READY.next();
    expect(closed).toHaveBeenCalled();
  });
});
