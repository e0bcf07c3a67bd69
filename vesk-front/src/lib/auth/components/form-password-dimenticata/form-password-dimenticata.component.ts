import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { Observable } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { RecoveryService } from '@vesk-front/profilo/services/recovery.service';
import {
  RECOVERY_FORM_IMPORTS,
  RecoveryForm,
  RecoveryTexts,
  RefusalFlags,
} from '../recovery-form/recovery-form';

/** Has the instructions for a new password mailed. */
@Component({
  selector: 'zel-form-password-dimenticata, [zel-form-password-dimenticata]',
  imports: RECOVERY_FORM_IMPORTS,
  templateUrl: '../recovery-form/recovery-form.html',
  styleUrl: '../login-screen.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormPasswordDimenticataComponent extends RecoveryForm {
  protected readonly forgot = new QorFormGroup({
    username: new FormControl<string | null>(null, Validators.required),
    email: new FormControl<string | null>(null, Validators.email),
  });
  protected readonly texts: RecoveryTexts = {
    title: 'Recupera password',
    control: 'username',
    label: 'Username',
    required: 'Inserisci il tuo username',
    notFound: 'Username non trovato',
    emailHint: 'Ti invieremo via email le istruzioni per impostare una nuova password.',
  };

  private readonly recovery = inject(RecoveryService);

  protected send(): Observable<unknown> {
    const { refused } = this;
    return this.sending.run(this.recovery.sendRecoveryPasswordMail(this.forgot.getRawValue()), { refused });
  }

  protected readRefusal(errors: RefusalFlags) {
    return {
      username: { required: errors['usernameRequired'], notFound: errors['userNotValid'] },
      email: {
        required: errors['emailRequired'],
        email: errors['emailRegex'],
        notFound: errors['emailNotValid'],
      },
    };
  }
}
