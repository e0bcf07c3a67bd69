/*
 * Builds one complete contract value from fixed sample data, in which a single address object
 * serves all three seats and a single person object serves all four roles. The two id lists become
 * maps in which each id is true. Only the username, the password, the gas point code and the dates
 * taken from the clock change from call to call.
 */
import { ContrattoAdesione } from '../../stores/adesione-store/adesione.models';

/**
 * Picks the characters independently, so repeats can occur. `Math.random()` stays below 1, so the
 * index stays below the length: with the ten digits, 0.99 gives index 9.
 */
const random = (letters: string, count: number) =>
  Array.from({ length: count }, () => letters[Math.floor(Math.random() * letters.length)]).join('');

const DIGITS = '0123456789';
/**
 * The alphabet without l, so neither l nor L can occur in a password.
 */
const LETTERS = 'abcdefghijkmnopqrstuvwxyz';

/** Sample data for all fields, so that developers can complete an enrollment quickly. */
export function fillContrattoAdesioneForm(
  downloads: string[],
  downloadConfirms: string[],
): ContrattoAdesione {
  const now = new Date();
  // Used by reference for the three seats, so a change in place to one of them shows in all. Copy
  // it first if they must differ.
  const sede = {
    Cap: '41012',
    Cellulare: '+393331234567',
    Civico: '12',
    Email: 'prova@example.it',
    IdDug: 1,
    Interno: 1,
    Luogo: 'IT|MO|1',
    Pec: 'prova@pec.example.it',
    Piano: 2,
    Scala: 3,
    Telefono: '+39059123456',
    Toponimo: 'dei Tigli',
  };
  // `Anagrafica` takes its names and codes from here too, so that they agree with the four roles.
  const persona = {
    CanaliContatto: [1, 2],
    Cellulare: '+393331234567',
    CFisc: 'RSSMRA80A01F257H',
    Cognome: 'Rossi',
    Email: 'prova@example.it',
    EmailConferma: 'prova@example.it',
    NascitaData: new Date('1980-01-01T00:00:00Z'),
    NascitaLuogo: 'IT|MO|1',
    Nome: 'Mario',
    Pec: 'prova@pec.example.it',
    Piva: '12345678903',
    RagioneSociale: 'Prova S.r.l.',
    Sesso: 'M',
    Telefono: '+39059123456',
    TipoPersona: 'F',
  };
  // Eight characters with one or more of each kind, in a fixed order, such as Kabc123!.
  const password =
    random(LETTERS.toUpperCase(), 1) + random(LETTERS, 3) + random(DIGITS, 3) + random('!?#%', 1);
  // The ids ['a', 'b'] become { a: true, b: true }; an empty list gives an empty object.
  const allTrue = (ids: string[]) => Object.fromEntries(ids.map((id) => [id, true]));
  return {
    downloads: allTrue(downloads),
    downloadConfirms: allTrue(downloadConfirms),
    AidRighe: { ConfermaRecesso: true },
    Anagrafica: {
      CFisc: persona.CFisc,
      Cognome: persona.Cognome,
      ModalitaInvioFattura: '00',
      Nome: persona.Nome,
      Piva: persona.Piva,
      PrivacyCommerciale: true,
      PrivacyCommercialeTerzi: true,
      PrivacyContratto: true,
      PrivacyProfilazioneConsumo: true,
      RagioneSociale: persona.RagioneSociale,
    },
    SedeLegale: sede,
    SedeFatturazione: sede,
    SedeFornitura: sede,
    ContattoLegale: persona,
    FirmatarioContratto: persona,
    IntestatarioCC: persona,
    SottoscrittoreSDD: persona,
    Utente: { Username: String(now.getTime()), Password: password, RipetiPassword: password },
    CoincidenzaContatti: { F: 'X', I: 'X', S: 'X' },
    CoincidenzaSedi: { FAT: 'X', pdp1: 'X' },
    GAS: {
      CodiceDestinatarioSDI: '00000000',
      GasAnno: 1000,
      IdDistributore: 20111,
      IdFornitore: 35058,
      IdGasCategoriaUso: 14,
      IdGasClassePrelievo: 2,
      IdMercatoProvenienza: 'L',
      MatricolaContatore: 'MAT0012345',
      Pdr: random(DIGITS, 14),
    },
    Pagamento: {
      CodiceIBAN: 'IT60X0542811101000000123456',
      ConfermaAutorizzazioneMandatoSDD: true,
      ConfermaPagamentoRicorrente: false,
      DataSottoscrizione: now,
      IdPagamentoFrequenza: 2,
      IdTipoPagamento: 5,
      LuogoSottoscrizione: 'Carpi',
      MandatoValidoAl: now,
      MandatoValidoDal: now,
    },
    EE: {
      CodiceDestinatarioSDI: '00000000',
      EnergiaAnno: 1000,
      IdDistributore: 78,
      IdFornitore: 420,
      IdMercatoProvenienza: 1,
      IdTensione: 13,
      Pod: 'IT001E12345678',
      PotenzaDisponibile: 10,
      PotenzaImpegnataLibero: 10,
      PotenzaImpegnataSelezione: 10,
    },
  };
}
