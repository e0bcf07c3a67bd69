import { QorCenteredFixedSizeVirtualScroll } from './centered-virtual-scroll.directive';

export const QOR_DIRECTIVES_DECLARATIONS = [QorCenteredFixedSizeVirtualScroll];
