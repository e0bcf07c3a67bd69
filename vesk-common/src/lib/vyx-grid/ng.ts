import { VyxContainerDirective } from './directives/vyx-container.directive';
import { VyxGridSettings } from './services/vyx-grid-settings.service';

export const declarations = [VyxContainerDirective];
export const exportable = declarations;
export const providers = [VyxGridSettings];
