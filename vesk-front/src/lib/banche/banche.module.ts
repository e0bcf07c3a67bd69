import { BancaAppoggioComponent } from './components/banca-appoggio/banca-appoggio.component';
import { DettaglioBancaComponent } from './components/dettaglio-banca/dettaglio-banca.component';
import { TableBancheComponent } from './components/table-banche/table-banche.component';

/** The widgets of the customer's banks, loaded together. */
export const BancheModule = {
  components: [BancaAppoggioComponent, DettaglioBancaComponent, TableBancheComponent],
};
