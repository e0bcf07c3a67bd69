import { DettaglioSedeComponent } from './components/dettaglio-sede/dettaglio-sede.component';
import { ListaSediComponent } from './components/lista-sedi/lista-sedi.component';

export const widgets = [ListaSediComponent, DettaglioSedeComponent];
