import { ValidazioneOtpComponent } from './components/validazione-otp/validazione-otp.component';
import { OtpService } from './services/otp.service';
import { RecoveryService } from './services/recovery.service';
import { RegistrazioneService } from './services/registrazione.service';
import { UserService } from './services/user.service';
import { ValidazioneService } from './services/validazione.service';

export const widgets = [ValidazioneOtpComponent];

export const providers = [RecoveryService, RegistrazioneService, UserService, ValidazioneService, OtpService];
