export { VeskPipeService, VeskPipes } from './pipe.service';
export type { VeskFormatter } from './pipe.service';
