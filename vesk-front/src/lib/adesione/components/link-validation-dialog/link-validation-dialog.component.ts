import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { map, of, switchMap } from 'rxjs';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { AdesioneStorageKey } from '../../models/storage-keys';
import {
  ConfirmContractError,
  ConfirmContractSuccess,
  ValidEmailError,
  ValidEmailSuccess,
} from '../../stores/adesione-store/adesione.actions';
import { linkFailure } from '../../utils/link-failure';

type GoodLink = ValidEmailSuccess | ConfirmContractSuccess;

interface Outcome extends FeedbackDialogData {
  succeeded?: boolean;
  canRetry?: boolean;
}

const EMAIL_VALID: Outcome = {
  succeeded: true,
  header: 'Validazione completata',
  message: 'Adesso puoi proseguire con il contratto.',
};
const CONTRACT_COMPLETE: Outcome = {
  succeeded: true,
  header: 'Contratto completato',
  message: 'A breve riceverai una mail con il contratto in allegato.',
};
const CONTRACT_UNSURE: Outcome = {
  canRetry: true,
  header: 'Si è verificato un errore inatteso',
  message: 'Non abbiamo la conferma che il contratto sia completo. Riprova.',
};

/** Tells whether a mailed link was good. With a good one the contract is completed, if nothing else is missing. */
@Component({
  selector: 'zelk-link-validation-dialog, [link-validation-dialog]',
  imports: [BaseLoaderComponent, MatButton, MatDialogModule, NoticeComponent],
  template: `
    @if (outcome(); as outcome) {
      <zel-notice
        [succeeded]="outcome.succeeded ?? false"
        [header]="outcome.header"
        [message]="outcome.message"
      >
        @if (outcome.canRetry) {
          <button matButton="tonal" type="button" (click)="complete()">Riprova</button>
        }
        <button matButton type="button" (click)="closeDialog()">CHIUDI</button>
      </zel-notice>
    } @else {
      <mat-dialog-content>
        <zel-loader [isLoading]="true" [isAbsolute]="false" />
        <p mat-dialog-title>Sto verificando il link…</p>
      </mat-dialog-content>
    }
  `,
  styleUrl: './link-validation-dialog.component.scss',
  host: { 'aria-live': 'polite' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkValidationDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly repository = inject(AdesioneRepository);
  private readonly link = inject<GoodLink | ValidEmailError | ConfirmContractError>(MAT_DIALOG_DATA);

  /** Null while the server completes the contract. */
  protected readonly outcome = signal<Outcome | null>(null);

  constructor() {
    if ('error' in this.link) {
      this.outcome.set(linkFailure(this.link.error));
      return;
    }
    const campaign = localStorage.getItem(AdesioneStorageKey.CampagneMarketingCode);
    if (campaign) {
      this.repository.trackQelmoEvent(campaign, this.link.idStage).subscribe();
    }
    this.complete();
  }

  /** Goes on when the dialog is closed. */
  protected complete(): void {
    const { type, idStage, authToken } = this.link as GoodLink;
    this.outcome.set(null);
    this.repository
      .importContratto(idStage, authToken)
      .pipe(
        switchMap((reply) =>
          reply?.esito
            ? this.repository.changeStepContratto(idStage, authToken, 'complete').pipe(map(() => true))
            : of(false),
        ),
      )
      .subscribe((isComplete) => {
        const isConfirmation = type === ConfirmContractSuccess.type;
        // Who has only confirmed an address goes on with the contract.
        this.outcome.set(isConfirmation ? (isComplete ? CONTRACT_COMPLETE : CONTRACT_UNSURE) : EMAIL_VALID);
      });
  }

  closeDialog(): void {
    this.dialogRef.close();
  }
}
