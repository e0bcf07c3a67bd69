import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { map, of, switchMap } from 'rxjs';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { isRefusal } from '@vesk-common/http/http-utils';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { AdesioneStorageKey } from '../../models/storage-keys';
import {
  ConfirmContract,
  ConfirmContractError,
  ConfirmContractSuccess,
  ValidEmailError,
  ValidEmailSuccess,
} from '../../stores/adesione-store/adesione.actions';
import { LinkOutcome, injectRetry, linkFailure } from '../../utils/link-failure';
import { stageOfLink } from '../../utils/stage-of-link';

type GoodLink = ValidEmailSuccess | ConfirmContractSuccess;
type BadLink = ValidEmailError | ConfirmContractError;

type Contract = Pick<GoodLink, 'idStage' | 'authToken'>;

const EMAIL_VALID: LinkOutcome = {
  mark: 'success',
  header: 'Validazione completata',
  message: 'Adesso puoi proseguire con il contratto.',
};
const EMAIL_UNSURE: LinkOutcome = {
  mark: 'info',
  header: 'Forse hai già confermato',
  message: 'Il tuo indirizzo email potrebbe essere già confermato. Prova a proseguire con il contratto.',
};
const CONTRACT_COMPLETE: LinkOutcome = {
  mark: 'success',
  header: 'Contratto completato',
  message: 'A breve riceverai una mail con il contratto in allegato.',
};
const CONTRACT_UNSURE: LinkOutcome = {
  mark: 'info',
  canRetry: true,
  header: 'Si è verificato un errore inatteso',
  message: 'Non abbiamo la conferma che il contratto sia completo. Riprova.',
};

/** Null where the link is not known to be good. */
function contractOf(link: GoodLink | BadLink): Contract | null {
  if (!('error' in link)) {
    return link;
  }
  const { asked, error } = link;
  // After a try whose answer was lost, the server may refuse a link because it has taken it.
  return asked?.isRepeated && isRefusal(error)
    ? { idStage: stageOfLink(asked.token), authToken: asked.authToken }
    : null;
}

/** Tells whether a mailed link was good. With a good one the contract is completed, if nothing else is missing. */
@Component({
  selector: 'zelk-link-validation-dialog, [link-validation-dialog]',
  imports: [BaseLoaderComponent, MatButton, MatDialogModule, NoticeComponent],
  template: `
    @if (outcome(); as outcome) {
      <zel-notice
        [succeeded]="outcome.mark === 'success'"
        [unsure]="outcome.mark === 'info'"
        [header]="outcome.header"
        [message]="outcome.message"
      >
        @if (outcome.canRetry) {
          <button matButton="tonal" type="button" (click)="retry()">Riprova</button>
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
  private readonly link = inject<GoodLink | BadLink>(MAT_DIALOG_DATA);
  private readonly contract = contractOf(this.link);
  private readonly askAgain = injectRetry();

  /** Null while the server completes the contract. */
  protected readonly outcome = signal<LinkOutcome | null>(null);

  constructor() {
    const { contract, link } = this;
    if (!contract) {
      this.outcome.set(linkFailure((link as BadLink).error));
      return;
    }
    const campaign = localStorage.getItem(AdesioneStorageKey.CampagneMarketingCode);
    if (campaign) {
      this.repository.trackQelmoEvent(campaign, contract.idStage).subscribe();
    }
    this.complete(contract);
  }

  protected retry(): void {
    if (this.contract) {
      this.complete(this.contract);
    } else {
      this.askAgain();
    }
  }

  /** Goes on when the dialog is closed. */
  private complete({ idStage, authToken }: Contract): void {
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
        if (this.link.type.startsWith(ConfirmContract.type)) {
          this.outcome.set(isComplete ? CONTRACT_COMPLETE : CONTRACT_UNSURE);
        } else {
          // Who has only confirmed an address goes on with the contract.
          this.outcome.set('error' in this.link && !isComplete ? EMAIL_UNSURE : EMAIL_VALID);
        }
      });
  }

  closeDialog(): void {
    this.dialogRef.close();
  }
}
