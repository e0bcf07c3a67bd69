import { DettaglioDatiCatastaliComponent } from './components/dettaglio-dati-catastali/dettaglio-dati-catastali.component';
import { InserimentoDatiCatastaliComponent } from './components/inserimento-dati-catastali/inserimento-dati-catastali.component';
import { ListaDatiCatastaliComponent } from './components/lista-dati-catastali/lista-dati-catastali.component';

/** The widgets that web pages can embed. */
export const widgets = [
  ListaDatiCatastaliComponent,
  DettaglioDatiCatastaliComponent,
  InserimentoDatiCatastaliComponent,
];
