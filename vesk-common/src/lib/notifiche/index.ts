export type * from './models/notifiche.models';
export { NotificheService } from './services/notifiche.service';
