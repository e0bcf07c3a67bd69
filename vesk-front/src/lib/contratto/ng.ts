/*
 * Collects the table and the detail of contract lines in one exported array.
 */
import { DettaglioContrattoComponent } from './components/dettaglio-contratto/dettaglio-contratto.component';
import { ListaContrattiComponent } from './components/lista-contratti/lista-contratti.component';

export const widgets = [ListaContrattiComponent, DettaglioContrattoComponent];
