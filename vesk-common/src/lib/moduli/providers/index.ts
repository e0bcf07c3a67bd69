export { ModuliService } from './moduli.service';
