/*
 * Groups the sign-in components in two lists: the login forms and the forms for a forgotten
 * password or username are widgets, while the dialog for invalid credentials is kept apart as an
 * entry component.
 */
import { FormPasswordDimenticataComponent } from './components/form-password-dimenticata/form-password-dimenticata.component';
import { FormUsernameDimenticatoComponent } from './components/form-username-dimenticato/form-username-dimenticato.component';
import { InvalidCredentialsModalComponent } from './components/login/invalid-credentials-modal.component';
import { LoginModalComponent } from './components/login/login-modal.component';
import { LoginComponent } from './components/login/login.component';

export const widgets = [
  LoginComponent,
  LoginModalComponent,
  FormPasswordDimenticataComponent,
  FormUsernameDimenticatoComponent,
];

export const entryComponents = [InvalidCredentialsModalComponent];
