import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { privacyLinks } from '@vesk-front/profilo/models/privacy-config';
import { RegistrazioneComponent } from '@vesk-front/profilo/components/registrazione/registrazione.component';
import { FieldsConfig } from '@vesk-front/profilo/components/registrazione/registrazione.form';

/** The page on which a customer creates an account. */
@Component({
  selector: 'app-signup-page',
  imports: [RegistrazioneComponent],
  template: `
    <zel-registrazione continueLink="/login" [fieldsConfig]="fieldsConfig" [privacyConfig]="privacyConfig" />
  `,
  styles: ':host { display: block; padding: 24px 16px calc(24px + env(safe-area-inset-bottom)) }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupComponent {
  protected readonly fieldsConfig: FieldsConfig = {
    user_sesso: { visible: true },
    user_email: { visible: true, required: true },
    user_confermaemail: { visible: true },
  };
  protected readonly privacyConfig = privacyLinks(inject(APP_CONFIG));
}
