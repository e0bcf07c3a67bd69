import { DettaglioSedeComponent } from './components/dettaglio-sede/dettaglio-sede.component';
import { ListaSediComponent } from './components/lista-sedi/lista-sedi.component';

/** What pages that embed widgets get from here. */
export const widgets = [ListaSediComponent, DettaglioSedeComponent];
