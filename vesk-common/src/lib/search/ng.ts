import { VeskSearchDirective } from './search.directive';

export const declarations = [VeskSearchDirective];
export const exportable = declarations;
