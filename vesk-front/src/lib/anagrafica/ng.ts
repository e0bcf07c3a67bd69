import { DettaglioAnagraficaComponent } from './components/dettaglio-anagrafica/dettaglio-anagrafica.component';

/** What pages that embed widgets get from here. */
export const widgets = [DettaglioAnagraficaComponent];
