import { adesione } from './adesione';
import { auth } from './auth';
import { banche } from './banche';
import { common } from './common';
import { consumiFatturati } from './consumi-fatturati';
import { contratto } from './contratto';
import { downloadCenter } from './download-center';
import { fatturazione } from './fatturazione';
import { lettura } from './lettura';
import { datiCatastali } from './dati-catastali';
import { dichiarazioneIva } from './dichiarazione-iva';
import { previsioni } from './previsioni';
import { profilo } from './profilo';
import { contatto } from './contatto';
import { anagrafica } from './anagrafica';
import { userInfo } from './user-info';
import { demo } from './demo';
import { creditcard } from './creditcard';
import { misureElettriche } from './misure-elettriche';
import { moduli } from './moduli';
import { carica } from './carica';
import { graficiIndici } from './grafici-indici';
import { Samples } from './sample';
import { sede } from './sede';
import { ticketing } from './ticketing';
import { ticketingV2 } from './ticketing-v2';

export const SAMPLES: Samples = {
  ...adesione,
  ...graficiIndici,
  ...carica,
  ...misureElettriche,
  ...moduli,
  ...creditcard,
  ...demo,
  ...userInfo,
  ...anagrafica,
  ...auth,
  ...contatto,
  ...banche,
  ...common,
  ...consumiFatturati,
  ...contratto,
  ...downloadCenter,
  ...fatturazione,
  ...lettura,
  ...datiCatastali,
  ...dichiarazioneIva,
  ...previsioni,
  ...profilo,
  ...sede,
  ...ticketing,
  ...ticketingV2,
};
