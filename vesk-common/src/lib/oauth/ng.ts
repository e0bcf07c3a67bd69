export { LoginOAuthWithConfig, LoginOAuthWithConfigId } from './store/oauth.actions';
