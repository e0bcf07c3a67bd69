import { DettaglioSedeComponent } from './components/dettaglio-sede/dettaglio-sede.component';

/** What pages that embed widgets get from here. */
export const widgets = [DettaglioSedeComponent];
