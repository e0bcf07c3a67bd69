/*
 * Describes each field of a cadastral declaration once: its texts, its limits, its choices and the
 * name under which it is sent. The types below are derived from this table, so a new entry also
 * extends the fields of a read declaration, the body of a save and the configuration of a page.
 * Code that needs the fields in order goes through the array, and code that knows a field's name
 * uses the object.
 */
import { Observable } from 'rxjs';
import { LookupGroupDatiCatastali } from '@vesk-common/enums/dati-catastali/lookup-group-dati-catastali';
import { LookupBase } from '@vesk-common/lookup/models/lookup-base';
import type { LookupService } from '@vesk-common/lookup/services/lookup.service';

/**
 * The table gives each field either a maxLength, for typed text, or choices, for a list, and never
 * both.
 */
interface Dato {
  label: string;
  /** The error of an empty required field. */
  missing: string;
  /** The name under which the server expects the value. It returns it under another one. */
  sentAs: string;
  hint?: string;
  maxLength?: number;
  /** Loads the choices of a field with a list. */
  choices?: (lookups: LookupService) => Observable<LookupBase[]>;
  searchPlaceholder?: string;
}

/** The fields of a declaration, in the order of the form. */
export const DATI_CATASTALI = {
  idtipoImmobile: {
    label: 'Tipo Immobile',
    missing: 'Scegli il tipo immobile',
    sentAs: 'TipoImmobile',
    // The service is passed in by the caller, so this constant needs no injection and requests
    // nothing when the module is loaded.
    choices: (lookups) => lookups.getDatiCatatastaliLookup(LookupGroupDatiCatastali.TipoImmobile),
  },
  idtitoloUtilizzoImmobile: {
    label: 'Titolo Utilizzo Immobile',
    missing: 'Scegli  un titolo utilizzo immobile',
    sentAs: 'IDTitoloUtilizzoImmobile',
    // This list has a request of its own and takes no lookup group.
    choices: (lookups) => lookups.getDatiCatatastaliTitoliUtilizzoImmobile(),
    searchPlaceholder: 'Digita per cercare un titolo utilizzo immobile',
  },
  codComuneCatastale: {
    label: 'Codice Comune Catastale',
    missing: 'Inserisci il codice comune catastale',
    sentAs: 'CodComuneCatastale',
    maxLength: 5,
  },
  comuneCatastale: {
    label: 'Comune Catastale',
    missing: 'Inserisci il comune catastale',
    sentAs: 'ComuneCatastale',
    maxLength: 100,
  },
  indTipo: {
    label: 'Tipo indirizzo',
    missing: 'Inserisci il tipo indirizzo',
    sentAs: 'IndTipo',
    hint: 'es. Via, Piazza, Viale...',
    maxLength: 50,
  },
  indToponimo: {
    label: 'Indirizzo',
    missing: "Inserisci l'indirizzo",
    sentAs: 'IndToponimo',
    maxLength: 100,
  },
  indNumero: {
    label: 'Numero indirizzo',
    missing: 'Inserisci il numero indirizzo',
    sentAs: 'IndNumero',
    maxLength: 20,
  },
  edificio: { label: 'Edificio', missing: "Inserisci l'edificio", sentAs: 'Edificio', maxLength: 5 },
  scala: { label: 'Scala', missing: 'Inserisci la scala', sentAs: 'Scala', maxLength: 5 },
  piano: { label: 'Piano', missing: 'Inserisci il piano', sentAs: 'Piano', maxLength: 5 },
  interno: { label: 'Interno', missing: "Inserisci l'interno", sentAs: 'Interno', maxLength: 5 },
  subalterno: { label: 'Subalterno', missing: 'Inserisci il subalterno', sentAs: 'Subalterno', maxLength: 4 },
  foglio: { label: 'Foglio', missing: 'Inserisci il foglio', sentAs: 'Foglio', maxLength: 5 },
  sezioneUrbana: {
    label: 'Sezione Urbana',
    missing: 'Inserisci la Sezione Urbana',
    sentAs: 'SezioneUrbana',
    maxLength: 3,
  },
  particella: { label: 'Particella', missing: 'Inserisci la particella', sentAs: 'Particella', maxLength: 5 },
  particellaTavolareSuffisso: {
    label: 'Particella Tav. Suffisso',
    missing: 'Inserisci il suffisso della particella tavolare',
    sentAs: 'ParticellaTavolareSuffisso',
    maxLength: 5,
  },
  idtipoParticella: {
    label: 'Tipo Particella',
    missing: 'Seleziona il tipo particella',
    sentAs: 'TipoParticella',
    choices: (lookups) => lookups.getDatiCatatastaliLookup(LookupGroupDatiCatastali.TipoParticella),
  },
  idqualificaTitolareUtenza: {
    label: 'Qualifica Titolare Utenza',
    missing: 'Seleziona la qualifica del titolare utenza',
    sentAs: 'QualificaTitolareUtenza',
    choices: (lookups) => lookups.getDatiCatatastaliLookup(LookupGroupDatiCatastali.QualificaTitolareUtenza),
  },
  idlivelloIscrizioneCatasto: {
    label: 'Livello Iscrizione Catasto',
    missing: 'Seleziona il livello di iscrizione al catasto',
    sentAs: 'LivelloIscrizioneCatasto',
    choices: (lookups) => lookups.getDatiCatastaliLivelloIscrizioneCatasto(),
  },
} as const satisfies Record<string, Dato>;

/**
 * The names used when a declaration is read, such as 'foglio' or 'idtipoImmobile'.
 */
export type DatoCatastale = keyof typeof DATI_CATASTALI;
/**
 * The names used when a declaration is saved, such as 'Foglio' or 'TipoImmobile'. They can't be
 * computed from the read names: idtipoImmobile loses its prefix, but idtitoloUtilizzoImmobile
 * becomes IDTitoloUtilizzoImmobile. The union depends on "as const" above. Without it sentAs would
 * be a plain string, and a save body with a wrong or absent name would compile.
 */
export type NomeInviato = (typeof DATI_CATASTALI)[DatoCatastale]['sentAs'];

/**
 * Object.entries keeps the order in which the fields are written, so moving an entry moves it here
 * too. The cast restores the key type, which Object.entries widens to string, and lets optional
 * members such as hint be read from any entry.
 */
export const datiCatastali = Object.entries(DATI_CATASTALI) as [DatoCatastale, Dato][];

/** The fields that a page shows. Fields without an entry are hidden. */
export type DatiCatastaliFieldsConfig = Partial<
  Record<DatoCatastale, { visible?: boolean; required?: boolean } | null>
>;
