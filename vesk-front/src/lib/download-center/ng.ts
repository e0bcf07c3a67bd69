import { ElencoDownloadsComponent } from './components/elenco-downloads/elenco-downloads.component';

/** What pages that embed widgets get from here. */
export const widgets = [ElencoDownloadsComponent];
