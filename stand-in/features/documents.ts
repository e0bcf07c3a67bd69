import { daysFromToday } from '../dates.ts';
import { type Call, type Feature, FileReply, Refusal } from '../feature.ts';
import { redeemFileToken } from '../file-tokens.ts';
import type { Anagrafica } from '../people.ts';
import { pdfFile } from '../pdf.ts';
import { perWorld } from '../world.ts';
import { zipFile } from '../zip.ts';
import { contratti } from './supplies.ts';

const CATEGORIES: Record<number, string> = {
  1: 'Contratti',
  2: 'Condizioni generali',
  3: 'Comunicazioni',
  4: 'Certificazioni',
  5: 'Guide',
  6: 'Bonus e agevolazioni',
  7: 'Moduli',
};

interface Documento {
  idDownl: number;
  visibility: 'PUBLIC' | 'ANAGRAFICA' | 'SEGMENT';
  idCategory: number;
  category: string;
  fileDateTime: string | null;
  description: string;
  fileNameWithoutExtension: string;
  fileExtension: string;
  /** Null when the document is for all customers, or for all of a segment. */
  idAnagrafica: number | null;
  fileToken: string;
  /** Set when the document is only for persons, or only for companies. */
  segment?: Anagrafica['tipoPersona'];
}

type Sample = [idCategory: number, daysAgo: number | null, name: string, description: string];

const FOR_ALL: Sample[] = [
  [5, 12, 'Guida alla bolletta', 'Come leggere la bolletta, voce per voce'],
  [2, 160, 'Condizioni generali di fornitura', 'Condizioni generali di fornitura di energia elettrica e gas'],
  [7, null, 'Modulo reclami', 'Modulo per inviare un reclamo scritto'],
  [3, 420, 'Carta dei servizi', 'I livelli di qualità che garantiamo'],
];

const FOR_RECORD: Sample[] = [
  [3, 3, 'Rinnovo condizioni economiche', 'Le nuove condizioni economiche della tua offerta'],
  [4, 25, 'Certificazione consumi', "Riepilogo dei consumi dell'ultimo anno"],
  [1, 540, 'Contratto di fornitura', 'La copia firmata del tuo contratto'],
];

const FOR_SEGMENT: Record<Anagrafica['tipoPersona'], Sample[]> = {
  F: [[6, 6, 'Bonus sociale', 'Chi ha diritto al bonus sociale e come si richiede']],
  G: [[6, 6, 'Agevolazioni imprese', 'Le agevolazioni per le imprese a forte consumo di energia']],
};

export const documenti = perWorld('documenti', (world) => {
  const all: Documento[] = [];
  const publish = (samples: Sample[], more: Pick<Documento, 'visibility' | 'idAnagrafica' | 'segment'>) =>
    samples.forEach(([idCategory, daysAgo, fileNameWithoutExtension, description]) => {
      const idDownl = 9001 + all.length;
      all.push({
        ...more,
        idDownl,
        idCategory,
        category: CATEGORIES[idCategory],
        fileDateTime: daysAgo === null ? null : daysFromToday(-daysAgo, 9),
        description,
        fileNameWithoutExtension,
        fileExtension: 'pdf',
        // Like real tokens, these contain characters that have to be escaped in an address.
        fileToken: `doc+${idDownl}/=`,
      });
    });
  publish(FOR_ALL, { visibility: 'PUBLIC', idAnagrafica: null });
  for (const idAnagrafica of new Set(contratti(world).all.map(({ idanagrafica }) => idanagrafica))) {
    publish(FOR_RECORD, { visibility: 'ANAGRAFICA', idAnagrafica });
  }
  for (const segment of ['F', 'G'] as const) {
    publish(FOR_SEGMENT[segment], { visibility: 'SEGMENT', idAnagrafica: null, segment });
  }
  return { all };
});

/** The documents for these customer records, which must belong to the signed-in person. */
function documentsOf(
  { world, person }: Call,
  ids = person.anagrafiche.map(({ idAnagrafica }) => idAnagrafica),
) {
  const records = ids.map((id) => person.anagrafiche.find(({ idAnagrafica }) => idAnagrafica === id));
  if (records.includes(undefined)) {
    throw new Refusal({}, 403);
  }
  return documenti(world).all.filter(
    ({ idAnagrafica, segment }) =>
      (!idAnagrafica || ids.includes(idAnagrafica)) &&
      (!segment || records.some((record) => record?.tipoPersona === segment)),
  );
}

/** The documents that a file token opens, and the own record of the person who asked for the token. */
function redeem({ query }: Call): { documents: Documento[]; ownRecord: number } {
  const { call, operationData } = redeemFileToken(query.get('permissionToken'), 'download-center-file');
  const documents = operationData
    .split(',')
    .map((token) => documentsOf(call).find(({ fileToken }) => fileToken === token));
  if (documents.includes(undefined)) {
    throw new Refusal({}, 404);
  }
  return { documents: documents as Documento[], ownRecord: call.person.anagrafiche[0].idAnagrafica };
}

/** A document of a record is downloaded with the id of that record, any other with the id of the person's own. */
function checkRecord({ query }: Call, idAnagrafica: number): void {
  if (query.get('idAnagrafica') !== String(idAnagrafica)) {
    throw new Refusal({}, 403);
  }
}

function download(call: Call): FileReply {
  // The token of a mailed link, which needs no sign-in.
  if (call.query.get('permissionToken') === 'buono') {
    return zipFile('Fatture');
  }
  const { documents, ownRecord } = redeem(call);
  const [{ idAnagrafica, fileNameWithoutExtension, fileExtension, description }] = documents;
  checkRecord(call, idAnagrafica ?? ownRecord);
  return pdfFile(`${fileNameWithoutExtension}.${fileExtension}`, [description]);
}

export const feature: Feature = {
  routes: {
    'GET api/lookup/download-center-categories': () =>
      Object.entries(CATEGORIES).map(([id, description]) => ({ id: Number(id), description })),
    'POST api/download-center/files': (call) => {
      const { idAnagrafica, visibility, categories } = call.body;
      return documentsOf(call, idAnagrafica)
        .filter((document) => document.visibility === visibility)
        .filter(({ idCategory }) => !categories.length || categories.includes(String(idCategory)));
    },
    'GET api/download-center/download': download,
    'GET api/download-center/download-bulk': (call) => {
      const { documents, ownRecord } = redeem(call);
      checkRecord(call, ownRecord);
      return zipFile(`Documenti (${documents.length})`);
    },
  },
};
