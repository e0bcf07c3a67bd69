export { AidService } from './aid.service';
