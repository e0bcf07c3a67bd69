/*
 * Wraps the re-exported container directive in a list named `exportable`.
 */
import { VyxContainerDirective } from './directives/vyx-container.directive';

export const exportable = [VyxContainerDirective];
