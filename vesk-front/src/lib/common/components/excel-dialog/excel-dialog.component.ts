/*
 * Shows a loader in a dialog while an export runs. Progress and message come in as optional
 * observables with the dialog data and become signals for the template, so that each new value
 * redraws the OnPush view. The dialog closes itself in one case, when a download reports that its
 * file is ready to be shown.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { EMPTY, Observable } from 'rxjs';
import { IOS_DOWNLOAD_READY } from '@vesk-common/downloads/ios-view-file.component';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';

export interface ExcelDialogData {
  /** In percent. */
  loadingProgress$?: Observable<number>;
  /** What the export is doing. */
  loadingMessage$?: Observable<string>;
  /**
   * Adds the text that loading may take long and that the customer should stay on the page.
   */
  hasALotOfSedi?: boolean;
}

/**
 * Shows that a spreadsheet is being created. The caller closes the dialog at the end. If the customer closes it, the
 * export goes on.
 */
@Component({
  selector: 'zel-excel-dialog',
  imports: [BaseLoaderComponent, MatDialogModule],
  template: `
    <h2 mat-dialog-title>Esportazione in corso</h2>
    <mat-dialog-content>
      <zel-loader [isLoading]="true" [isAbsolute]="false" [progessPerc]="progress()" [message]="message()" />
      @if (data?.hasALotOfSedi) {
        <p>
          Sono state selezionate molte sedi, il caricamento dei dati può impiegare parecchio tempo.<br />
          Non lasciare questa pagina
        </p>
      }
    </mat-dialog-content>
  `,
  styles: `
    :host {
      text-align: center;
    }

    p {
      margin: 1em 0 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExcelDialogComponent {
  /**
   * Stays first, because the two fields below read it when they are initialised. Callers may open
   * the dialog without data.
   */
  protected readonly data = inject<ExcelDialogData | null>(MAT_DIALOG_DATA, { optional: true });
  /**
   * Without a source the signal stays undefined, and the loader gets no percentage.
   */
  protected readonly progress = toSignal(this.data?.loadingProgress$ ?? EMPTY);
  protected readonly message = toSignal(this.data?.loadingMessage$ ?? EMPTY);

  constructor() {
    const dialog = inject(MatDialogRef);
    // The subject outlives the dialog, so the subscription has to end with it.
    IOS_DOWNLOAD_READY.pipe(takeUntilDestroyed()).subscribe(() => dialog.close());
  }
}
