/*
 * Gathers the table and the detail of users into one exported array.
 */
import { ContattiTableComponent } from './components/contatti-table/contatti-table.component';
import { ContattiDetailComponent } from './components/contatto-detail/contatto-detail.component';

export const widgets = [ContattiTableComponent, ContattiDetailComponent];
