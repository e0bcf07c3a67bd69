import { DettaglioAnagraficaComponent } from './components/dettaglio-anagrafica/dettaglio-anagrafica.component';

export const widgets = [DettaglioAnagraficaComponent];
