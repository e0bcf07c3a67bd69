import * as adesione from './adesione/ng';
import * as anagrafica from './anagrafica/ng';
import { FormPasswordScadutaComponent } from './auth/components/form-password-scaduta/form-password-scaduta.component';
import * as auth from './auth/ng';
import * as banche from './banche/ng';
import * as carica from './carica/ng';
import * as common from './common/ng';
import * as consumiFatturati from './consumi-fatturati/ng';
import * as contatto from './contatto/ng';
import * as contratto from './contratto/ng';
import * as creditcard from './creditcard/ng';
import * as datiCatastali from './dati-catastali/ng';
import * as demo from './demo/ng';
import * as dichiarazioneIva from './dichiarazione-iva/ng';
import * as downloadCenter from './download-center/ng';
import * as fatturazione from './fatturazione/ng';
import * as graficiIndici from './grafici-indici/ng';
import * as lettura from './lettura/ng';
import * as misureElettriche from './misure-elettriche/ng';
import * as moduli from './moduli/ng';
import * as notifiche from './notifiche/ng';
import * as previsioni from './previsioni/ng';
import * as profilo from './profilo/ng';
import * as sede from './sede/ng';
import * as ticketing from './ticketing/ng';
import * as ticketingV2 from './ticketing-v2/ng';
import * as tolvamo from './tolvamo/ng';
import * as userInfo from './user-info/ng';
import type { LazyWidgetDeclaration } from './widget-feature';

/** A literal list, because the compiler can't read a computed one. */
export const EntryComponents = [
  ...anagrafica.widgets,
  ...auth.entryComponents,
  ...auth.widgets,
  ...carica.widgets,
  ...common.entryComponents,
  ...common.widgets,
  ...consumiFatturati.widgets,
  ...contatto.widgets,
  ...contratto.widgets,
  ...creditcard.widgets,
  ...datiCatastali.widgets,
  ...demo.widgets,
  ...dichiarazioneIva.widgets,
  ...downloadCenter.widgets,
  ...fatturazione.widgets,
  ...graficiIndici.widgets,
  ...lettura.widgets,
  ...misureElettriche.widgets,
  ...moduli.entryComponents,
  ...notifiche.widgets,
  ...previsioni.widgets,
  ...profilo.widgets,
  ...sede.widgets,
  ...ticketing.entryComponents,
  ...ticketing.widgets,
  ...userInfo.widgets,
];

/** The widgets that pages can use in their templates. */
export const ExportableDeclarations = [...EntryComponents, FormPasswordScadutaComponent];

/** The widgets that load with their first use. */
export const LazyModules: readonly LazyWidgetDeclaration[] = [
  tolvamo.widgetModule,
  banche.widgetModule,
  adesione.widgetModule,
  ticketingV2.widgetModule,
];
