/*
 * Offers the search directive as a list, in the same shape as the pipes.
 */
import { VeskSearchDirective } from './search.directive';

export const exportable = [VeskSearchDirective];
