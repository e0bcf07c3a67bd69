/*
 * Turns the result of a mailed link into a text and, where possible, finishes the contract behind
 * it. The data is the action that ended the link check. If a contract can be derived from it, the
 * dialog imports that contract and, on a positive reply, moves it to complete; otherwise it
 * explains the failure at once. The template shows the progress view as long as outcome is null.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { map, of, switchMap } from 'rxjs';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { LinkCheckDialogComponent } from '@vesk-common/mailed-links/link-check-dialog.component';
import {
  LinkOutcome,
  injectRetry,
  linkFailure,
  mayBeAlreadyAccepted,
  maybeConfirmedOutcome,
} from '@vesk-common/mailed-links/link-failure';
import { LinkOutcomeComponent } from '@vesk-common/mailed-links/link-outcome.component';
import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { AdesioneStorageKey } from '../../models/storage-keys';
import {
  ConfirmContract,
  ConfirmContractError,
  ConfirmContractSuccess,
  ValidEmailError,
  ValidEmailSuccess,
} from '../../stores/adesione-store/adesione.actions';
import { stageOfLink } from '../../utils/stage-of-link';

type GoodLink = ValidEmailSuccess | ConfirmContractSuccess;
type BadLink = ValidEmailError | ConfirmContractError;

/**
 * The two values that the requests need. They come from the action itself after a success, or from
 * the action that failed.
 */
type Contract = Pick<GoodLink, 'idStage' | 'authToken'>;

const EMAIL_VALID: LinkOutcome = {
  mark: 'success',
  header: 'Validazione completata',
  message: 'Adesso puoi proseguire con il contratto.',
};
const EMAIL_UNSURE = maybeConfirmedOutcome('Prova a proseguire con il contratto.');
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

/** Null unless the server has accepted the link, or may have accepted it in an earlier try. */
function contractOf(link: GoodLink | BadLink): Contract | null {
  // The actions for a failure carry an error property, and this check tells the two kinds apart
  // and narrows the type.
  if (!('error' in link)) {
    return link;
  }
  const { failedAction } = link;
  // A refused second try can mean that the first one was accepted. A token such as "link|x|12"
  // then yields stage 12, and the import shows how things stand.
  return failedAction && mayBeAlreadyAccepted(link)
    ? { idStage: stageOfLink(failedAction.token), authToken: failedAction.authToken }
    : null;
}

/** Tells whether the server accepted a mailed link, and then completes the contract if nothing is missing. */
@Component({
  selector: 'zelk-link-validation-dialog, [link-validation-dialog]',
  imports: [LinkCheckDialogComponent, LinkOutcomeComponent],
  template: `
    @if (outcome(); as outcome) {
      <zel-link-outcome [of]="outcome" (retry)="retry()" />
    } @else {
      <zel-link-check-dialog />
    }
  `,
  host: { 'aria-live': 'polite' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkValidationDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly repository = inject(AdesioneRepository);
  private readonly link = inject<GoodLink | BadLink>(MAT_DIALOG_DATA);
  /**
   * Depends on link, so it has to stay below it.
   */
  private readonly contract = contractOf(this.link);
  private readonly askAgain = injectRetry();

  /** Null while the server completes the contract. */
  protected readonly outcome = signal<LinkOutcome | null>(null);

  constructor() {
    const { contract, link } = this;
    // No contract means that the link was not accepted as far as is known, so no request is made
    // for it.
    if (!contract) {
      this.outcome.set(linkFailure(link as BadLink));
      return;
    }
    // Belongs here and not in complete, which runs again on each retry and would report the
    // campaign twice.
    const campaign = deviceStorage.getItem(AdesioneStorageKey.CampagneMarketingCode);
    if (campaign) {
      // The reply is not awaited. The empty subscribe is there to start the request.
      this.repository.trackQelmoEvent(campaign, contract.idStage).subscribe();
    }
    this.complete(contract);
  }

  /**
   * With a contract, the link has done its work and the import alone is repeated. Without one, the
   * link itself has to be checked again.
   */
  protected retry(): void {
    if (this.contract) {
      this.complete(this.contract);
    } else {
      this.askAgain();
    }
  }

  /** Continues after the dialog was closed. */
  private complete({ idStage, authToken }: Contract): void {
    // Brings the progress view back during a retry.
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
        // The types of the success and error actions begin with the type of the request, so one
        // test covers both. An incomplete import is a problem for a contract link, but for an
        // address only if the link had been refused.
        if (this.link.type.startsWith(ConfirmContract.type)) {
          this.outcome.set(isComplete ? CONTRACT_COMPLETE : CONTRACT_UNSURE);
        } else {
          // An unfinished contract is no failure here: the customer continues it.
          this.outcome.set('error' in this.link && !isComplete ? EMAIL_UNSURE : EMAIL_VALID);
        }
      });
  }

  closeDialog(): void {
    this.dialogRef.close();
  }
}
