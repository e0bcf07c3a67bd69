import { DettaglioContrattoComponent } from './components/dettaglio-contratto/dettaglio-contratto.component';
import { ListaContrattiComponent } from './components/lista-contratti/lista-contratti.component';

/** What pages that embed widgets get from here. */
export const widgets = [ListaContrattiComponent, DettaglioContrattoComponent];
