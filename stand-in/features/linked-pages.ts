import { readFile } from 'node:fs/promises';
import { page } from '../back-to-app.ts';
import { type Feature, FileReply } from '../feature.ts';

const DEFAULT_PICTURE = new URL('../../vesk-common/src/assets/default-user.png', import.meta.url);

/** Pages of other sites to which the app and its widgets link, and the site with the customers' pictures. */
export const feature: Feature = {
  routes: {
    'GET privacy': () =>
      page(
        'Informativa sulla privacy',
        `<h1>Informativa sulla privacy</h1>
        <p>Usiamo i tuoi dati per fornirti luce e gas, per inviarti le bollette e per rispondere alle tue richieste.</p>
        <p>Per le offerte commerciali chiediamo il tuo consenso. Puoi cambiarlo quando vuoi nel tuo profilo.</p>
        <p><small>Pagina di prova: qui si apre l'informativa del fornitore.</small></p>`,
      ),

    'GET partner': () =>
      page(
        'Velsaro',
        `<h1>Velsaro</h1>
        <p><small>Pagina di prova: qui si apre il sito del partner.</small></p>`,
      ),

    'GET pictures': () =>
      page(
        'La tua immagine',
        `<h1>La tua immagine</h1>
        <p><small>Pagina di prova: qui si apre il sito su cui i clienti cambiano la loro immagine.</small></p>`,
      ),
    'GET pictures/avatar/:hash': async () =>
      new FileReply(null, 'image/png', await readFile(DEFAULT_PICTURE)),
  },
};
