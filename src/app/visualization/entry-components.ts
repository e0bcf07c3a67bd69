import { InjectionToken } from '@angular/core';
import { WidgetLoader, widgets } from '../components/widget';

/**
 * Every widget that a view can show, by the name that views use. A widget is loaded with its first use, so that a page
 * loads only what it shows. A widget for web pages that fills a page of the app needs the class "app-page" for its
 * margins. One with a `vesk-detail` has them already.
 */
export const ENTRY_COMPONENTS = {
  InfoProfiloComponent: async () =>
    (await import('@vesk-front/profilo/components/info-profilo/info-profilo.component')).InfoProfiloComponent,
  InserimentoLetturaTriggerComponent: async () =>
    (await import('@vesk-front/lettura/components/inserimento-lettura/inserimento-lettura-trigger.component'))
      .InserimentoLetturaTriggerComponent,
  StoricoLettureComponent: async () =>
    (await import('@vesk-front/lettura/components/storico-letture/storico-letture.component'))
      .StoricoLettureComponent,
  ConsumiFatturatiContainerComponent: async () =>
    (await import('@vesk-front/consumi-fatturati/components/container/consumi-fatturati-container.component'))
      .ConsumiFatturatiContainerComponent,
  StoricoReclamiComponent: async () =>
    (await import('@vesk-front/ticketing/components/storico-reclami/storico-reclami.component'))
      .StoricoReclamiComponent,
  NuovoReclamoComponent: async () =>
    (await import('@vesk-front/ticketing/components/nuovo-reclamo/nuovo-reclamo.component'))
      .NuovoReclamoComponent,
  SingoloReclamoComponent: async () =>
    (await import('@vesk-front/ticketing/components/singolo-reclamo/singolo-reclamo.component'))
      .SingoloReclamoComponent,
  TicketViewerComponent: async () =>
    (await import('@vesk-front/ticketing-v2/components/ticket-viewer/ticket-viewer.component'))
      .TicketViewerComponent,
  ElencoDownloadsComponent: async () =>
    (await import('@vesk-front/download-center/components/elenco-downloads/elenco-downloads.component'))
      .ElencoDownloadsComponent,
  RegistrazioneComponent: async () =>
    (await import('@vesk-front/profilo/components/registrazione/registrazione.component'))
      .RegistrazioneComponent,
  DettaglioBancaComponent: async () =>
    (await import('@vesk-front/banche/components/dettaglio-banca/dettaglio-banca.component'))
      .DettaglioBancaComponent,
  BancaAppoggioComponent: async () =>
    (await import('@vesk-front/banche/components/banca-appoggio/banca-appoggio.component'))
      .BancaAppoggioComponent,
  DettaglioContrattoComponent: async () =>
    (await import('@vesk-front/contratto/components/dettaglio-contratto/dettaglio-contratto.component'))
      .DettaglioContrattoComponent,
  DettaglioSedeComponent: async () =>
    (await import('@vesk-front/sede/components/dettaglio-sede/dettaglio-sede.component'))
      .DettaglioSedeComponent,
  FatturaDetailComponent: async () =>
    (await import('@vesk-front/fatturazione/components/fattura-detail/fattura-detail.component'))
      .FatturaDetailComponent,
  DettaglioAnagraficaComponent: async () =>
    (await import('@vesk-front/anagrafica/components/dettaglio-anagrafica/dettaglio-anagrafica.component'))
      .DettaglioAnagraficaComponent,
  ...widgets,
} satisfies Record<string, WidgetLoader>;

/** Views inject the widgets, so that tests can replace them. */
export const WIDGET_REGISTRY = new InjectionToken<Readonly<Record<string, WidgetLoader>>>('WIDGET_REGISTRY', {
  factory: () => ENTRY_COMPONENTS,
});
