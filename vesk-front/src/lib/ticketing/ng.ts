/*
 * Gathers the ticketing components for registration: three that are offered as widgets, and apart
 * from them the dialog, which is listed as an entry component instead.
 */
import { NuovoReclamoComponent } from './components/nuovo-reclamo/nuovo-reclamo.component';
import { ReclamoDialogComponent } from './components/reclamo-dialog/reclamo-dialog.component';
import { SingoloReclamoComponent } from './components/singolo-reclamo/singolo-reclamo.component';
import { StoricoReclamiComponent } from './components/storico-reclami/storico-reclami.component';

export const widgets = [NuovoReclamoComponent, StoricoReclamiComponent, SingoloReclamoComponent];

export const entryComponents = [ReclamoDialogComponent];
