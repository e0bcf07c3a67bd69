/*
 * Turns the error of a failed sign-in by link into a message for the customer. The error comes in
 * as dialog data and is sorted once, when the dialog is created; the shared outcome component
 * shows the result and reports a wish to retry.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { REASONS_WITHOUT_PASSWORD, loginRefusal } from '@vesk-common/auth/store/login-refusal';
import { readLoginErrors } from '@vesk-common/auth/store/login-errors';
import { isRefusal } from '@vesk-common/http/http-utils';
import { FailedLink, LinkOutcome, injectRetry } from '@vesk-common/mailed-links/link-failure';
import { LinkOutcomeComponent } from '@vesk-common/mailed-links/link-outcome.component';

/** Tells why a sign-in by link has failed. */
@Component({
  selector: 'zel-failed-link-dialog',
  imports: [LinkOutcomeComponent],
  template: `<zel-link-outcome [of]="outcome" (retry)="retry()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FailedLinkDialogComponent {
  /**
   * Must stay the first field: `reason` and `outcome` read it in their initializers, which run in
   * the order written.
   */
  private readonly error = inject<FailedLink>(MAT_DIALOG_DATA).error;
  /** Why the server refuses the account; undefined when it refuses the link. */
  private readonly reason = REASONS_WITHOUT_PASSWORD[loginRefusal(readLoginErrors(this.error) ?? {})];
  /**
   * A refusal shows the account's reason, or blames the link if there is none. Only other
   * failures, such as a 503, offer a retry.
   */
  protected readonly outcome: LinkOutcome = {
    header: 'Accesso non riuscito',
    ...(isRefusal(this.error)
      ? { message: this.reason ?? 'Il link non è valido o è scaduto.' }
      : { message: 'Sembra ci siano problemi di connessione al server', mark: 'info', canRetry: true }),
  };
  protected readonly retry = injectRetry();
}
