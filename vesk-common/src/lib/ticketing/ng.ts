/*
 * Lists the ticketing component in an array, so other code can import it as one name.
 */
import { ReclamoDynamicConfigurationComponent } from './components/reclamo-dynamic-configuration/reclamo-dynamic-configuration.component';

export const exportable = [ReclamoDynamicConfigurationComponent];
