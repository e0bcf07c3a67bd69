import { Directive, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { Observable } from 'rxjs';
import { Sending } from '@vesk-common/sending/sending';
import { PreferenzePrivacy } from '../models/profilo.models';
import { userInfoHasChanged } from '../models/user-info-has-changed';
import { UserService } from '../services/user.service';

/** Base of the dialogs that change the user's data. Each closes with the values that the server has stored, if any. */
@Directive()
export abstract class EditDialog<R> {
  readonly sending = new Sending();
  /** True while the dialog's data may differ from the server's, because the user has not been read again yet. */
  mayBeOutdated = false;
  protected readonly dialogRef = inject<MatDialogRef<unknown, R>>(MatDialogRef);

  /** True when the server certainly has these values already, so the dialog can close without a request. */
  protected isStored(request: Record<string, unknown>, stored: Record<string, unknown>): boolean {
    return !this.mayBeOutdated && !this.sending.isOutcomeUnknown() && !userInfoHasChanged(request, stored);
  }
}

/** Base of the dialogs for consents and contact channels. */
@Directive()
export abstract class EditPrivacyDialog<R extends PreferenzePrivacy> extends EditDialog<R> {
  private readonly userService = inject(UserService);

  protected save(request: R): Observable<unknown> {
    return this.sending.run(this.userService.updatePrivacy(request), {
      accepts: (reply) => reply?.updated,
      done: () => this.dialogRef.close(request),
    });
  }
}
