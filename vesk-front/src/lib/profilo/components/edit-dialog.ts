import { Directive, inject, signal } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { Observable } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { staysOpen } from '@qor/dialog/stays-open';
import { isRefusal } from '@vesk-common/http/http-utils';
import { BaseComponentEnum } from '@vesk-common/utils/state-component';
import { PreferenzePrivacy } from '../models/profilo.models';
import { UserService } from '../services/user.service';

/** Changes something of the user's record. Closes with what the server has stored, or with nothing. */
@Directive()
export abstract class EditDialog<R> extends ReactiveComponent {
  protected readonly dialogRef = inject<MatDialogRef<unknown, R>>(MatDialogRef);
  protected readonly isLoading = signal(false);
  /** A call got no answer: nobody knows what the server has stored. */
  isUnsure = false;

  protected send<A extends { updated: boolean }>(
    call: Observable<A | null>,
    stored: (answer: A) => void,
    failed: () => void,
  ): void {
    if (this.isLoading()) {
      return;
    }
    this.isLoading.set(true);
    const end = (answer: A | null) => {
      this.isLoading.set(false);
      if (answer?.updated) {
        stored(answer);
      } else {
        failed();
      }
    };
    this.subscribe(call.pipe(staysOpen(this.dialogRef)), end, (failure) => {
      this.isUnsure ||= !isRefusal(failure);
      end(null);
    });
  }
}

/** The dialogs of what the retailer may do with the customer's data. */
@Directive()
export abstract class EditPrivacyDialog<R extends PreferenzePrivacy> extends EditDialog<R> {
  protected readonly states = BaseComponentEnum;
  protected readonly stato = signal(BaseComponentEnum.insert);

  private readonly userService = inject(UserService);

  onRetryClick(): void {
    this.stato.set(BaseComponentEnum.insert);
  }

  protected save(request: R): void {
    this.send(
      this.userService.updatePrivacy(request),
      () => this.dialogRef.close(request),
      () => this.stato.set(BaseComponentEnum.error),
    );
  }
}
