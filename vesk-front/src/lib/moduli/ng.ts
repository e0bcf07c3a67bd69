/*
 * Puts the component for small-screen styles in the exported entry components.
 */
import { MobileFriendlyComponent } from './components/mobile-friendly/mobile-friendly.component';

export const entryComponents = [MobileFriendlyComponent];
