import { DettaglioContrattoComponent } from './components/dettaglio-contratto/dettaglio-contratto.component';

/** What pages that embed widgets get from here. */
export const widgets = [DettaglioContrattoComponent];
