export { MotiviReclamoService } from './providers/motivi-reclamo.service';
export { TicketingModel } from './symbols/ticketing-model';
