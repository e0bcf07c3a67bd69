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

/** Asks the server to mail the user name for a customer code. */
@Component({
  selector: 'zel-form-username-dimenticato, [zel-form-username-dimenticato]',
  imports: RECOVERY_FORM_IMPORTS,
  templateUrl: '../recovery-form/recovery-form.html',
  styleUrl: '../login-screen.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormUsernameDimenticatoComponent extends RecoveryForm {
  protected readonly forgot = new QorFormGroup({
    codicecliente: new FormControl<string | null>(null, Validators.required),
    email: new FormControl<string | null>(null, [Validators.required, Validators.email]),
  });
  protected readonly texts: RecoveryTexts = {
    title: 'Recupera username',
    control: 'codicecliente',
    label: 'Codice cliente',
    hint: 'Lo trovi in bolletta',
    required: 'Inserisci il tuo codice cliente',
    notFound: 'Codice cliente non trovato',
    emailHint: 'Ti invieremo via email le istruzioni per recuperare il tuo username.',
  };

  private readonly recovery = inject(RecoveryService);

  protected send(): Observable<unknown> {
    const { codicecliente, email } = this.forgot.getRawValue();
    const call = this.recovery.sendRecoveryUsernameEmail({ codicecliente: codicecliente!.trim(), email });
    return this.sending.run(call, {
      accepts: (reply) => reply?.sent,
      refused: this.refused,
    });
  }

  protected readRefusal({ usersNotFound, emailRegex }: RefusalFlags) {
    return {
      codicecliente: { notFound: usersNotFound },
      email: emailRegex ? { email: true } : { notFound: usersNotFound },
    };
  }
}
