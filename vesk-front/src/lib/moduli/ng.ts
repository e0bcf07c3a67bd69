import { MobileFriendlyComponent } from './components/mobile-friendly/mobile-friendly.component';

/** What pages that embed widgets get from here. */
export const entryComponents = [MobileFriendlyComponent];
