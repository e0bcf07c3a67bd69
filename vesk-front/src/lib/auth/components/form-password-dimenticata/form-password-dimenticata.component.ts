import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { Observable } from 'rxjs';
import { FormActions, whenValid } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { RecoveryService } from '@vesk-front/profilo/services/recovery.service';
import {
  RECOVERY_FORM_IMPORTS,
  RecoveryForm,
  RecoveryTexts,
  RefusalFlags,
} from '../recovery-form/recovery-form';

/** Asks the server to mail instructions for a new password. */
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
    autocomplete: 'username',
    required: 'Inserisci il tuo username',
    notFound: 'Username non trovato',
    emailHint: 'Ti invieremo via email le istruzioni per impostare una nuova password.',
  };

  protected override readonly actions: FormActions = {
    // Values that the server has refused are not sent again.
    send: (form) =>
      form.pristine && form.invalid ? form.showFirstError() : whenValid(() => this.send())(form),
  };

  private readonly recovery = inject(RecoveryService);

  protected send(): Observable<unknown> {
    const { username, email } = this.forgot.getRawValue();
    const call = this.recovery.sendRecoveryPasswordMail({ username: username!.trim(), email });
    return this.sending.run(call, {
      refused: (refusal) => {
        this.forgot.markAsPristine();
        return this.refused(refusal);
      },
    });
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
