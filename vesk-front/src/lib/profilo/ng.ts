/*
 * Gathers the component classes of the profile area in one exported array. The imports are static,
 * so code that imports this module statically also pulls in each listed component. That includes
 * the two dialogs which the effects in the store folder request through a dynamic import.
 */
import { EditCanaliContattoProfiloComponent } from './components/edit-canali-contatto-profilo/edit-canali-contatto-profilo.component';
import { EditInfoProfiloComponent } from './components/edit-info-profilo/edit-info-profilo.component';
import { EditPasswordProfiloComponent } from './components/edit-password-profilo/edit-password-profilo.component';
import { EditPrivacyProfiloComponent } from './components/edit-privacy-profilo/edit-privacy-profilo.component';
import { InfoProfiloComponent } from './components/info-profilo/info-profilo.component';
import { InserimentoNuovaPasswordModalComponent } from './components/inserimento-nuova-password-modal/inserimento-nuova-password-modal.component';
import { LinkNonValidoModalComponent } from './components/link-non-valido-modal/link-non-valido-modal.component';
import { MailConfermataModalComponent } from './components/mail-confermata-modal/mail-confermata-modal.component';
import { RegistrazioneComponent } from './components/registrazione/registrazione.component';
import { ValidazioneOtpComponent } from './components/validazione-otp/validazione-otp.component';

/**
 * A new component needs both an import above and an entry here. The array holds the classes, not
 * instances.
 */
export const widgets = [
  EditCanaliContattoProfiloComponent,
  EditInfoProfiloComponent,
  EditPasswordProfiloComponent,
  EditPrivacyProfiloComponent,
  InfoProfiloComponent,
  InserimentoNuovaPasswordModalComponent,
  LinkNonValidoModalComponent,
  MailConfermataModalComponent,
  RegistrazioneComponent,
  ValidazioneOtpComponent,
];
