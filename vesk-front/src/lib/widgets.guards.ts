import { ConfigGuard } from '@vesk-common/config/guards/config.guard';
import { DettaglioAnagraficaComponent } from './anagrafica/components/dettaglio-anagrafica/dettaglio-anagrafica.component';
import { AuthorizeWidgetGuard } from './auth/guards/authorize-widget.guard';
import { DettaglioBancaComponent } from './banche/components/dettaglio-banca/dettaglio-banca.component';
import { ConsumiFatturatiContainerComponent } from './consumi-fatturati/components/container/consumi-fatturati-container.component';
import { DettaglioContrattoComponent } from './contratto/components/dettaglio-contratto/dettaglio-contratto.component';
import { DettaglioDichiarazioneIvaComponent } from './dichiarazione-iva/components/dettaglio-dichiarazione/dettaglio-dichiarazione.component';
import { ListaDichiarazioneIvaComponent } from './dichiarazione-iva/components/lista-dichiarazione/lista-dichiarazione.component';
import { DettaglioDatiCatastaliComponent } from './dati-catastali/components/dettaglio-dati-catastali/dettaglio-dati-catastali.component';
import { InserimentoDatiCatastaliComponent } from './dati-catastali/components/inserimento-dati-catastali/inserimento-dati-catastali.component';
import { ListaDatiCatastaliComponent } from './dati-catastali/components/lista-dati-catastali/lista-dati-catastali.component';
import { ElencoDownloadsComponent } from './download-center/components/elenco-downloads/elenco-downloads.component';
import { ElencoFattureComponent } from './fatturazione/components/elenco-fatture/elenco-fatture.component';
import { TotaliFattureComponent } from './fatturazione/components/totali-fatture/totali-fatture.component';
import { TableBancheComponent } from './banche/components/table-banche/table-banche.component';
import { ListaContrattiComponent } from './contratto/components/lista-contratti/lista-contratti.component';
import { GraficiIndiciContainerComponent } from './grafici-indici/components/container/grafici-indici-container.component';
import { InserimentoLetturaEnergiaFormComponent } from './lettura/components/inserimento-lettura/energia-form/inserimento-lettura-energia-form.component';
import { InserimentoLetturaGasFormComponent } from './lettura/components/inserimento-lettura/gas-form/inserimento-lettura-gas-form.component';
import { InserimentoLetturaTriggerComponent } from './lettura/components/inserimento-lettura/inserimento-lettura-trigger.component';
import { StoricoLettureComponent } from './lettura/components/storico-letture/storico-letture.component';
import { MisureElettricheContainerComponent } from './misure-elettriche/components/container/misure-elettriche-container.component';
import { ModuliGuard } from './moduli/guards/moduli.guard';
import { NotificheComponent } from './notifiche/components/notifiche/notifiche.component';
import { StoricoPrevisioniConsumoComponent } from './previsioni/components/storico-previsioni/storico-previsioni-consumo.component';
import { StoricoPrevisioniProduzioneComponent } from './previsioni/components/storico-previsioni/storico-previsioni-produzione.component';
import { InfoProfiloComponent } from './profilo/components/info-profilo/info-profilo.component';
import { RegistrazioneComponent } from './profilo/components/registrazione/registrazione.component';
import { DettaglioSedeComponent } from './sede/components/dettaglio-sede/dettaglio-sede.component';
import { ListaSediComponent } from './sede/components/lista-sedi/lista-sedi.component';
import { NuovoReclamoComponent } from './ticketing/components/nuovo-reclamo/nuovo-reclamo.component';
import { StoricoReclamiComponent } from './ticketing/components/storico-reclami/storico-reclami.component';
import { TicketButtonComponent } from './ticketing-v2/components/ticket-button/ticket-button.component';
import { TicketViewerComponent } from './ticketing-v2/components/ticket-viewer/ticket-viewer.component';
import { AnagraficaCorrenteComponent } from './user-info/components/anagrafica-corrente/anagrafica-corrente.component';
import { UserStatusBarComponent } from './user-info/components/user-status-bar/user-status-bar.component';
import { GuardedWidget } from './widget-router.module';

export const WidgetGuards = [AuthorizeWidgetGuard];

/** What must hold before a page shows a widget: a session, the map of modules, the server's settings. */
export const CustomerGuards: readonly GuardedWidget[] = [
  { component: DettaglioAnagraficaComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: ListaContrattiComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: DettaglioContrattoComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: ListaSediComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: DettaglioSedeComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: DettaglioDichiarazioneIvaComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: ListaDichiarazioneIvaComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: InserimentoLetturaTriggerComponent, canActivate: [AuthorizeWidgetGuard, ConfigGuard] },
  { component: InserimentoLetturaEnergiaFormComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: InserimentoLetturaGasFormComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: StoricoLettureComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: ElencoFattureComponent, canActivate: [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard] },
  { component: TotaliFattureComponent, canActivate: [AuthorizeWidgetGuard, ModuliGuard] },
  {
    component: ListaDatiCatastaliComponent,
    canActivate: [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
  },
  {
    component: InserimentoDatiCatastaliComponent,
    canActivate: [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
  },
  {
    component: DettaglioDatiCatastaliComponent,
    canActivate: [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard],
  },
  { component: TableBancheComponent, canActivate: [ModuliGuard, ConfigGuard] },
  { component: DettaglioBancaComponent, canActivate: [ModuliGuard, ConfigGuard] },
  { component: RegistrazioneComponent, canActivate: [ModuliGuard, ConfigGuard] },
  { component: InfoProfiloComponent, canActivate: [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard] },
  { component: NuovoReclamoComponent, canActivate: [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard] },
  { component: StoricoReclamiComponent, canActivate: [AuthorizeWidgetGuard, ModuliGuard] },
  { component: TicketButtonComponent, canActivate: [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard] },
  { component: TicketViewerComponent, canActivate: [AuthorizeWidgetGuard, ModuliGuard, ConfigGuard] },
  { component: UserStatusBarComponent, canActivate: [ModuliGuard] },
  { component: AnagraficaCorrenteComponent, canActivate: [AuthorizeWidgetGuard, ModuliGuard] },
  { component: ConsumiFatturatiContainerComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: ElencoDownloadsComponent, canActivate: [ConfigGuard] },
  { component: StoricoPrevisioniConsumoComponent, canActivate: [ConfigGuard] },
  { component: StoricoPrevisioniProduzioneComponent, canActivate: [ConfigGuard] },
  { component: GraficiIndiciContainerComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: MisureElettricheContainerComponent, canActivate: [AuthorizeWidgetGuard] },
  { component: NotificheComponent, canActivate: [ModuliGuard, ConfigGuard] },
];
