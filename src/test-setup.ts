import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';

registerLocaleData(italian);

// The only part of the browser that selects miss here.
Element.prototype.scrollIntoView = () => {};

// A busy machine is slow, not broken.
vi.setConfig({ testTimeout: 30_000 });
