import { ElencoDownloadsComponent } from './components/elenco-downloads/elenco-downloads.component';

/** The widgets that web pages can embed. */
export const widgets = [ElencoDownloadsComponent];
