/*
 * Gathers the list and the detail of declarations in one array of widget components.
 */
import { DettaglioDichiarazioneIvaComponent } from './components/dettaglio-dichiarazione/dettaglio-dichiarazione.component';
import { ListaDichiarazioneIvaComponent } from './components/lista-dichiarazione/lista-dichiarazione.component';

export const widgets = [ListaDichiarazioneIvaComponent, DettaglioDichiarazioneIvaComponent];
