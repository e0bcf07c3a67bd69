import { InserimentoLetturaEnergiaFormComponent } from './components/inserimento-lettura/energia-form/inserimento-lettura-energia-form.component';
import { InserimentoLetturaGasFormComponent } from './components/inserimento-lettura/gas-form/inserimento-lettura-gas-form.component';
import { InserimentoLetturaButtonComponent } from './components/inserimento-lettura/inserimento-lettura-button.component';
import { InserimentoLetturaModalComponent } from './components/inserimento-lettura/inserimento-lettura-modal.component';
import { InserimentoLetturaTriggerComponent } from './components/inserimento-lettura/inserimento-lettura-trigger.component';
import { StoricoLettureComponent } from './components/storico-letture/storico-letture.component';

/** The widgets that web pages can embed. */
export const widgets = [
  InserimentoLetturaEnergiaFormComponent,
  InserimentoLetturaGasFormComponent,
  InserimentoLetturaModalComponent,
  InserimentoLetturaTriggerComponent,
  InserimentoLetturaButtonComponent,
  StoricoLettureComponent,
];
