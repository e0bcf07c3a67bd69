import { BancaAppoggioComponent } from './components/banca-appoggio/banca-appoggio.component';
import { DettaglioBancaComponent } from './components/dettaglio-banca/dettaglio-banca.component';

/** The widgets of the customer's banks, loaded together. */
export const BancheModule = { components: [BancaAppoggioComponent, DettaglioBancaComponent] };
