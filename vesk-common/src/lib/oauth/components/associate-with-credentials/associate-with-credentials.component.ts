/*
 * Shows a dialog that asks for the username and password of an existing user and links the
 * provider's identity to that user. The submit action sends the credentials with the provider's
 * access token. After success it notes the linked username, starts an ordinary sign-in with the
 * same credentials and closes. On web pages, a refusal of that sign-in is passed on as
 * `LoginOAuthFail`, through a subscription that outlives the dialog.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { MatFormField, MatLabel } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { Observable, from, switchMap, take } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { FormActions, QorFormContext } from '@qor/forms/form-context';
import { QorFormFields } from '@qor/forms/form-fields.directive';
import { QorFormGroup } from '@qor/forms/form-group';
import { Login, LoginFailure } from '@vesk-common/auth/store/auth.actions';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { getFingerprint } from '@vesk-common/auth/fingerprint';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { OAuthClient } from '../../providers/oauth-client.service';
import { VeskOAuthService } from '../../providers/vesk-oauth.service';
import { LoginOAuthFail } from '../../store/oauth.actions';
import { OAuthConfig } from '@vesk-common/auth/oauth.models';

interface AssociateWithCredentialsData {
  /** The provider whose identity is linked to no user yet. */
  oAuthConfigId: OAuthConfig['oAuthConfigId'];
  /** Mail address of the user who seems to own that identity. */
  email: string;
}

/** Links a provider's identity to an existing user, who then signs in. */
@Component({
  selector: 'zel-associate-with-credentials',
  imports: [
    MatButton,
    MatDialogModule,
    MatFormField,
    MatInput,
    MatLabel,
    QorFormContext,
    QorFormFields,
    ReactiveFormsModule,
    SendStateComponent,
  ],
  templateUrl: './associate-with-credentials.component.html',
  styleUrl: './associate-with-credentials.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssociateWithCredentialsComponent {
  protected readonly data = inject<AssociateWithCredentialsData>(MAT_DIALOG_DATA);
  private readonly dialogRef = inject(MatDialogRef);
  private readonly store = inject(Store);
  private readonly dispatched = inject(ScannedActionsSubject);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly client = inject(OAuthClient);
  private readonly oAuth = inject(VeskOAuthService);

  protected readonly sending = new Sending();
  protected readonly form = new QorFormGroup({
    username: new FormControl<string | null>(null),
    password: new FormControl<string | null>(null),
  });
  protected readonly actions: FormActions = { associate: () => this.associate() };

  private associate(): Observable<unknown> {
    const { username: typed, password } = this.form.getRawValue();
    // The trimmed name is used for the link, for `linkedTo` and for the sign-in alike, so the
    // three can't differ by a stray space. An untouched field gives an empty text.
    const username = typed?.trim() ?? '';
    const { oAuthConfigId } = this.data;
    const association = from(this.client.get()).pipe(
      switchMap((client) =>
        this.oAuth.associateWithCredentials(oAuthConfigId, client.getAccessToken(), username, password),
      ),
    );
    // The steps in `done` wait for the link to succeed; until then the dialog stays open and no
    // sign-in starts.
    return this.sending.run(association, {
      done: () => {
        // Must come before `Login`: a password sign-in by a user other than `linkedTo` can delete
        // the stored identity that was just linked.
        this.client.linkedTo = username;
        // Subscribes before the dispatch below, because the action stream doesn't replay a failure
        // to late subscribers.
        this.tellIfRefused();
        this.store.dispatch(new Login(username, password ?? '', getFingerprint()));
        this.dialogRef.close();
      },
    });
  }

  /**
   * Tells the customer if the server refuses the next sign-in. The phone app's login page does so itself; web pages may
   * have no login form open.
   */
  private tellIfRefused(): void {
    if (!this.isMobileApp) {
      // Isn't bound to the component's destruction, because the dialog closes before the server
      // answers. `take(1)` ends the subscription with the first failure, so later ones aren't
      // reported from here.
      this.dispatched
        .pipe(ofAction(LoginFailure), take(1))
        .subscribe(({ payload }) => this.store.dispatch(new LoginOAuthFail(payload)));
    }
  }
}
