/*
 * Gathers the components of this feature in one list, which the widget catalogue spreads into its
 * `EntryComponents`.
 */
import { AnagraficaCorrenteComponent } from './components/anagrafica-corrente/anagrafica-corrente.component';
import { CambioAnagraficaModalComponent } from './components/cambio-anagrafica-modal/cambio-anagrafica-modal.component';
import { UserStatusBarComponent } from './components/user-status-bar/user-status-bar.component';

export const widgets = [UserStatusBarComponent, CambioAnagraficaModalComponent, AnagraficaCorrenteComponent];
