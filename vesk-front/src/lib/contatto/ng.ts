import { ContattiTableComponent } from './components/contatti-table/contatti-table.component';
import { ContattiDetailComponent } from './components/contatto-detail/contatto-detail.component';

/** What pages that embed widgets get from here. */
export const widgets = [ContattiTableComponent, ContattiDetailComponent];
