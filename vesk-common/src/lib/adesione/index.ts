export { AdesioneRepository } from './providers/adesione.repository';
export { ZelkTokenService } from './providers/token.service';
