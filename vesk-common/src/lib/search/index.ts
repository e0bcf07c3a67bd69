export { VeskSearchDirective } from './search.directive';
