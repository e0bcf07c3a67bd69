/*
 * Gathers the demo components in one array, the dialog as well as the button that opens it.
 */
import { DemoConsumptionGraphsComponent } from './components/demo-consumption-graphs.component';
import { DemoTicketBSDialogComponent } from './components/demo-ticket-bs-dialog.component';
import { DemoTicketBSComponent } from './components/demo-ticket-bs.component';

export const widgets = [DemoConsumptionGraphsComponent, DemoTicketBSComponent, DemoTicketBSDialogComponent];
