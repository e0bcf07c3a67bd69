import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { catchError, map, of, throwError } from 'rxjs';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { Sending } from '@vesk-common/sending/sending';
import { Fattura } from '../../../models/fattura';
import { FattureService } from '../../../services/fatture.service';

/** Removes the stored card that pays an invoice. Nothing else is paid with it meanwhile: it stands before the page. */
@Component({
  selector: 'zel-card-removal-modal',
  imports: [BaseLoaderComponent, MatDialogModule, NoticeComponent],
  template: `
    @if (removal.hasFailed()) {
      @let isUnsure = removal.isUnsure();
      <zel-notice
        header="Si è verificato un errore inatteso"
        [message]="isUnsure ? 'Non sappiamo se la carta è stata rimossa' : 'La carta non è stata rimossa'"
        [unsure]="isUnsure"
      />
    } @else {
      <h2 mat-dialog-title>Sto rimuovendo la carta</h2>
      <mat-dialog-content>
        <zel-loader [isLoading]="true" [isAbsolute]="false" />
      </mat-dialog-content>
    }
  `,
  styles: `
    :host {
      text-align: center;
    }
  `,
  host: { 'aria-live': 'polite' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardRemovalModalComponent {
  protected readonly removal = new Sending();

  constructor() {
    const { idfattura, cardToken } = inject<Fattura>(MAT_DIALOG_DATA);
    const fatture = inject(FattureService);
    const dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
    const removed = fatture.disableCreditCard(cardToken).pipe(
      // An earlier try, or another tab, has removed it.
      catchError((failure) => (failure.status === 404 ? of(null) : throwError(() => failure))),
    );
    this.removal.run(removed, {
      done: () => dialog.close(true),
      refused: (failure) => console.error('The stored card could not be removed:', failure),
      find: () =>
        fatture
          .getDettaglio(idfattura, [], true)
          .pipe(map((invoice) => (invoice && invoice.cardToken !== cardToken) || null)),
    });
  }
}
