import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { MatFormField, MatLabel } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { Store } from '@ngrx/store';
import { from, switchMap } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { staysOpen } from '@qor/dialog/stays-open';
import { Login } from '@vesk-common/auth/store/auth.actions';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { isRefusal } from '@vesk-common/http/http-utils';
import { getFingerprint } from '@vesk-common/utils/fingerprint';
import { OAuthClient } from '../../providers/oauth-client.service';
import { VeskOAuthService } from '../../providers/vesk-oauth.service';
import { OAuthConfig } from '../../store/oauth.models';

export interface AssociateWithCredentialsData {
  /** The provider whose identity nobody holds yet. */
  oAuthConfigId: OAuthConfig['oAuthConfigId'];
  /** The address of the user whom it seems to belong to. */
  email: string;
}

/** Links a provider's identity to an existing user, who then signs in. */
@Component({
  selector: 'zel-associate-with-credentials',
  imports: [
    FormRefusalComponent,
    MatButton,
    MatDialogModule,
    MatFormField,
    MatInput,
    MatLabel,
    ReactiveFormsModule,
  ],
  templateUrl: './associate-with-credentials.component.html',
  styleUrl: './associate-with-credentials.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssociateWithCredentialsComponent extends ReactiveComponent {
  protected readonly data = inject<AssociateWithCredentialsData>(MAT_DIALOG_DATA);
  private readonly dialogRef = inject(MatDialogRef);
  private readonly store = inject(Store);
  private readonly client = inject(OAuthClient);
  private readonly oAuth = inject(VeskOAuthService);

  protected readonly form = new FormGroup({
    username: new FormControl<string | null>(null),
    password: new FormControl<string | null>(null),
  });
  protected readonly message = signal<string | undefined>(undefined);

  protected associate(): void {
    if (this.form.disabled) {
      return;
    }
    const { username, password } = this.form.getRawValue();
    this.form.disable();
    this.subscribe(
      from(this.client.get()).pipe(
        switchMap((client) =>
          this.oAuth.associateWithCredentials(
            this.data.oAuthConfigId,
            client.getAccessToken(),
            username,
            password,
          ),
        ),
        staysOpen(this.dialogRef),
      ),
      () => {
        this.client.linkedTo = username ?? '';
        this.store.dispatch(new Login(username ?? '', password ?? '', getFingerprint()));
        this.dialogRef.close();
      },
      (failure) => {
        this.message.set(
          isRefusal(failure)
            ? 'Le credenziali per questa email non sono corrette'
            : 'Si è verificato un errore inatteso',
        );
        this.form.enable();
      },
    );
  }
}
