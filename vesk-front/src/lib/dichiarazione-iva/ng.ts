import { DettaglioDichiarazioneIvaComponent } from './components/dettaglio-dichiarazione/dettaglio-dichiarazione.component';
import { ListaDichiarazioneIvaComponent } from './components/lista-dichiarazione/lista-dichiarazione.component';

/** What pages that embed widgets get from here. */
export const widgets = [ListaDichiarazioneIvaComponent, DettaglioDichiarazioneIvaComponent];
