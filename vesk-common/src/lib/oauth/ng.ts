import { AssociateWithCredentialsComponent } from './components/associate-with-credentials/associate-with-credentials.component';

export { LoginOAuthWithConfig, LoginOAuthWithConfigId } from './store/oauth.actions';

export const declarations = [AssociateWithCredentialsComponent];
