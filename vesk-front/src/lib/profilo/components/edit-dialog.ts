import { Directive, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { Observable } from 'rxjs';
import { Sending } from '@vesk-common/sending/sending';
import { PreferenzePrivacy } from '../models/profilo.models';
import { userInfoHasChanged } from '../models/user-info-has-changed';
import { UserService } from '../services/user.service';

/** Changes something of the user's record. Closes with what the server has stored, or with nothing. */
@Directive()
export abstract class EditDialog<R> {
  readonly sending = new Sending();
  /** The server may have something else than what the dialog began with. */
  isOutdated = false;
  protected readonly dialogRef = inject<MatDialogRef<unknown, R>>(MatDialogRef);

  /** True if the server surely has the request already, so that it need not be sent. */
  protected isStored(request: Record<string, unknown>, before: Record<string, unknown>): boolean {
    return !this.isOutdated && !this.sending.isUnsure() && !userInfoHasChanged(request, before);
  }
}

/** The dialogs of what the retailer may do with the customer's data. */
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
