/** SVG paths of 24 by 24 from the icon set that the app uses as a font. */
const SHAPES = {
  badge:
    'M20 7h-5V4c0-1.1-.9-2-2-2h-2c-1.1 0-2 .9-2 2v3H4c-1.1 0-2 .9-2 2v11c0 1.1.9 2 2 2h16c1.1 0 2-.9 2-2V9c0-1.1-.9-2-2-2zM9 12c.83 0 1.5.67 1.5 1.5S9.83 15 9 15s-1.5-.67-1.5-1.5S8.17 12 9 12zm3 6H6v-.75c0-1 2-1.5 3-1.5s3 .5 3 1.5V18zm1-9h-2V4h2v5zm5 7.5h-4V15h4v1.5zm0-3h-4V12h4v1.5z',
  bank: 'M4 10h3v7H4zm6.5 0h3v7h-3zM2 19h20v3H2zm15-9h3v7h-3zm-5-9L2 6v2h20V6z',
  bill: 'M18 17H6v-2h12v2zm0-4H6v-2h12v2zm0-4H6V7h12v2zM3 22l1.5-1.5L6 22l1.5-1.5L9 22l1.5-1.5L12 22l1.5-1.5L15 22l1.5-1.5L18 22l1.5-1.5L21 22V2l-1.5 1.5L18 2l-1.5 1.5L15 2l-1.5 1.5L12 2l-1.5 1.5L9 2 7.5 3.5 6 2 4.5 3.5 3 2v20z',
  card: 'M20 4H4c-1.11 0-1.99.89-1.99 2L2 18c0 1.11.89 2 2 2h16c1.11 0 2-.89 2-2V6c0-1.11-.89-2-2-2zm0 14H4v-6h16v6zm0-10H4V6h16v2z',
  chart:
    'M19 3H5c-1.1 0-2 .9-2 2v14c0 1.1.9 2 2 2h14c1.1 0 2-.9 2-2V5c0-1.1-.9-2-2-2zM9 17H7v-7h2v7zm4 0h-2V7h2v10zm4 0h-2v-4h2v4z',
  contract:
    'M19 3h-4.18C14.4 1.84 13.3 1 12 1c-1.3 0-2.4.84-2.82 2H5c-1.1 0-2 .9-2 2v14c0 1.1.9 2 2 2h14c1.1 0 2-.9 2-2V5c0-1.1-.9-2-2-2zm-7 0c.55 0 1 .45 1 1s-.45 1-1 1-1-.45-1-1 .45-1 1-1zm2 14H7v-2h7v2zm3-4H7v-2h10v2zm0-4H7V7h10v2z',
  download: 'M5 20h14v-2H5v2zM19 9h-4V3H9v6H5l7 7 7-7z',
  flash:
    'M11 21h-1l1-7H7.5c-.58 0-.57-.32-.38-.66.19-.34.05-.08.07-.12C8.48 10.94 10.42 7.54 13 3h1l-1 7h3.5c.49 0 .56.33.47.51l-.07.15C12.96 17.55 11 21 11 21z',
  house:
    'M19 12h3L12 3 2 12h3v8h2v-2h10v2h2v-8zM7.21 10h9.58l.21.19V12H7v-1.81l.21-.19zm7.36-2H9.43L12 5.69 14.57 8zM7 16v-2h10v2H7z',
  meter:
    'm20.38 8.57-1.23 1.85a8 8 0 0 1-.22 7.58H5.07A8 8 0 0 1 15.58 6.85l1.85-1.23A10 10 0 0 0 3.35 19a2 2 0 0 0 1.72 1h13.85a2 2 0 0 0 1.74-1 10 10 0 0 0-.27-10.44zm-9.79 6.84a2 2 0 0 0 2.83 0l5.66-8.49-8.49 5.66a2 2 0 0 0 0 2.83z',
  page: 'M19 3H5c-1.1 0-2 .9-2 2v14c0 1.1.9 2 2 2h14c1.1 0 2-.9 2-2V5c0-1.1-.9-2-2-2zm-5 14H7v-2h7v2zm3-4H7v-2h10v2zm0-4H7V7h10v2z',
  percent:
    'M7.5 11C9.43 11 11 9.43 11 7.5S9.43 4 7.5 4 4 5.57 4 7.5 5.57 11 7.5 11zm0-5C8.33 6 9 6.67 9 7.5S8.33 9 7.5 9 6 8.33 6 7.5 6.67 6 7.5 6zM4.002 18.583 18.59 3.996l1.414 1.414L5.417 19.997zM16.5 13c-1.93 0-3.5 1.57-3.5 3.5s1.57 3.5 3.5 3.5 3.5-1.57 3.5-3.5-1.57-3.5-3.5-3.5zm0 5c-.83 0-1.5-.67-1.5-1.5s.67-1.5 1.5-1.5 1.5.67 1.5 1.5-.67 1.5-1.5 1.5z',
  person:
    'M12 12c2.21 0 4-1.79 4-4s-1.79-4-4-4-4 1.79-4 4 1.79 4 4 4zm0 2c-2.67 0-8 1.34-8 4v2h16v-2c0-2.66-5.33-4-8-4z',
  place:
    'M12 2C8.13 2 5 5.13 5 9c0 5.25 7 13 7 13s7-7.75 7-13c0-3.87-3.13-7-7-7zm0 9.5a2.5 2.5 0 0 1 0-5 2.5 2.5 0 0 1 0 5z',
  profile:
    'M12 2C6.48 2 2 6.48 2 12s4.48 10 10 10 10-4.48 10-10S17.52 2 12 2zm0 4c1.93 0 3.5 1.57 3.5 3.5S13.93 13 12 13s-3.5-1.57-3.5-3.5S10.07 6 12 6zm0 14c-2.03 0-4.43-.82-6.14-2.88a9.947 9.947 0 0 1 12.28 0C16.43 19.18 14.03 20 12 20z',
  ticket:
    'M22 10V6a2 2 0 0 0-2-2H4c-1.1 0-1.99.89-1.99 2v4c1.1 0 1.99.9 1.99 2s-.89 2-2 2v4c0 1.1.9 2 2 2h16c1.1 0 2-.9 2-2v-4c-1.1 0-2-.9-2-2s.9-2 2-2zm-9 7.5h-2v-2h2v2zm0-4.5h-2v-2h2v2zm0-4.5h-2v-2h2v2z',
};

type Shape = keyof typeof SHAPES;

const toDataUrl = (document: string) => `data:image/svg+xml;base64,${btoa(document)}`;

const toSvg = (content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="24" height="24" viewBox="0 0 24 24">${content}</svg>`;

const picture = (content: string) => toDataUrl(`<?xml version="1.0" encoding="UTF-8"?>${toSvg(content)}`);

const single = (shape: Shape) => picture(`<path d="${SHAPES[shape]}"/>`);

const small = (shape: Shape) => `<path transform="scale(.7)" d="${SHAPES[shape]}"/>`;

/** The shape smaller, with the lines of a list. */
const list = (shape: Shape) => picture(`${small(shape)}<path d="M18 4h5v2h-5zm0 5h5v2h-5zM2 18h21v2H2z"/>`);

/** The shape smaller, with a plus sign. */
const added = (shape: Shape) => picture(`${small(shape)}<path d="M17 14h2v3h3v2h-3v3h-2v-3h-3v-2h3z"/>`);

/** An icon for each kind of widget, as a data URL. */
export const WIDGETS_ICONS = {
  ADESIONE: toDataUrl(
    toSvg(
      '<path d="M0 0h24v24H0z" fill="none"/>' +
        '<path d="M14 2H6c-1.1 0-1.99.9-1.99 2L4 20c0 1.1.89 2 1.99 2H18c1.1 0 2-.9 2-2V8l-6-6zm2 16H8v-2h8v2zm0-4H8v-2h8v2zm-3-5V3.5L18.5 9H13z"/>',
    ),
  ),
  ANAGRAFICA: single('person'),
  CONSUMI_FATTURATI: single('chart'),
  CONTENUTO_LIBERO: single('page'),
  DETTAGLIO_BANCA: single('bank'),
  DETTAGLIO_CARTA_DI_CREDITO: single('card'),
  DETTAGLIO_CONTRATTO: single('contract'),
  DETTAGLIO_DATO_CATASTALE: single('house'),
  DETTAGLIO_DICHIARAZIONE_IVA: single('percent'),
  DETTAGLIO_FATTURA: single('bill'),
  DETTAGLIO_LETTURA: single('meter'),
  DETTAGLIO_SEDE: single('place'),
  DETTAGLIO_TICKET: single('ticket'),
  ELENCO_BANCHE: list('bank'),
  ELENCO_CARTE_DI_CREDITO: list('card'),
  ELENCO_CONTRATTI: list('contract'),
  ELENCO_DATI_CATASTALI: list('house'),
  ELENCO_DICHIARAZIONI_IVA: list('percent'),
  ELENCO_DOWNLOAD: list('download'),
  ELENCO_FATTURE: list('bill'),
  ELENCO_LETTURE: list('meter'),
  ELENCO_SEDI: list('place'),
  ELENCO_TICKET: list('ticket'),
  INFORMAZIONI_PROFILO: single('profile'),
  MISURE_ELETTRICHE: single('flash'),
  NUOVA_LETTURA: added('meter'),
  NUOVO_DATO_CATASTALE: added('house'),
  NUOVO_TICKET: added('ticket'),
  USER_STATUS_BAR: single('badge'),
} as const;
