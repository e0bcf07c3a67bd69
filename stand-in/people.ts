import { taxCode, vatNumber } from './tax-code.ts';
import { perWorld } from './world.ts';

/** A customer record. */
export interface Anagrafica {
  idAnagrafica: number;
  ragSoc: string;
  /** "F" a person, "G" a company. */
  tipoPersona: 'F' | 'G';
  stickers: string;
  /** Tax code of its holder. */
  cfisc: string;
  /** VAT number of a company. */
  piva?: string;
  fatturaDigitale: { valoreFlags: number };
}

/** A user account, with the customer records that it may act for. The first record is the user's own. */
export interface Person {
  username: string;
  password: string;
  idContatto: number;
  nome: string;
  cognome: string;
  email: string;
  cellulare: string;
  cFisc: string;
  /** Further members of the reply to "user/info": phone numbers, consents and contact channels. */
  profilo: Record<string, unknown>;
  anagrafiche: Anagrafica[];
  /** Why the server refuses the sign-in, such as `passwordExpired`. */
  credential?: Record<string, unknown>;
}

/** A filter for rows that belong to a customer record of this person. */
export const ownedBy =
  ({ anagrafiche }: Person) =>
  ({ idanagrafica }: { idanagrafica: number }): boolean =>
    anagrafiche.some(({ idAnagrafica }) => idAnagrafica === idanagrafica);

/** A customer record. `ragSoc` is "ROSSI MARIO" for a person, and any name for a company. */
export const record = (idAnagrafica: number, ragSoc: string, tipoPersona: 'F' | 'G' = 'F'): Anagrafica => {
  const [cognome, nome] = ragSoc.split(' ');
  const piva = vatNumber(idAnagrafica);
  return {
    idAnagrafica,
    ragSoc,
    tipoPersona,
    stickers: '00000000',
    ...(tipoPersona === 'F' ? { cfisc: taxCode(nome, cognome) } : { cfisc: piva, piva }),
    fatturaDigitale: { valoreFlags: 1 },
  };
};

export const PASSWORD = 'Benvenuto1';

export const mobileOf = (idContatto: number): string => `+39333${1_000_000 + idContatto}`;

const person = (
  idContatto: number,
  nome: string,
  cognome: string,
  anagrafiche: Anagrafica[],
  credential?: Person['credential'],
): Person => {
  const username = `${nome}.${cognome}`.toLowerCase().replaceAll(' ', '');
  return {
    username,
    password: PASSWORD,
    idContatto,
    nome,
    cognome,
    email: `${username}@example.it`,
    cellulare: mobileOf(idContatto),
    cFisc: taxCode(nome, cognome),
    profilo: { telefono1: null, telefono2: null, fax: null, privacyContrattuale: true },
    anagrafiche,
    credential,
  };
};

/** The sample customers. */
export const people = perWorld('people', () => ({
  /** Has a flat with electricity and gas. */
  maria: person(101, 'Maria', 'Bellincioni', [record(1001, 'BELLINCIONI MARIA')]),
  /** Has a shop. */
  paolo: person(102, 'Paolo', 'Ferri', [record(1002, 'PANIFICIO FERRI S.R.L.', 'G')]),
  /** A building administrator with five customer records and hundreds of supplies. */
  giulia: person(103, 'Giulia', 'Conti', [
    record(1003, 'STUDIO CONTI AMMINISTRAZIONI', 'G'),
    record(1031, 'CONDOMINIO AURORA', 'G'),
    record(1032, 'CONDOMINIO VIA VERDI 12', 'G'),
    record(1033, 'CONDOMINIO LE QUERCE', 'G'),
    record(1034, 'ROSSI MARIO'),
  ]),
  /** Has two customer records: his own and a parent's. */
  luca: person(104, 'Luca', 'Moretti', [record(1004, 'MORETTI LUCA'), record(1041, 'MORETTI ANNA')]),
  /** A new customer without a supply. */
  sara: person(105, 'Sara', 'Greco', [record(1005, 'GRECO SARA')]),
  /** His password has expired. */
  carlo: person(106, 'Carlo', 'Riva', [record(1006, 'RIVA CARLO')], { passwordExpired: true }),
  /** In the next four accounts, the mail address, the phone number or the administrator isn't verified yet. */
  elena: person(107, 'Elena', 'Marini', [record(1007, 'MARINI ELENA')], { mailNotVerified: true }),
  dario: person(108, 'Dario', 'Costa', [record(1008, 'COSTA DARIO')], {
    phoneNotVerified: '+393331000108',
  }),
  irene: person(109, 'Irene', 'Lodi', [record(1009, 'LODI IRENE')], { otpRequiredPhoneNumberIsEmpty: true }),
  franco: person(110, 'Franco', 'Neri', [record(1010, 'STUDIO NERI', 'G')], { ammCondNotVerified: true }),
  /** Her account was closed. */
  rita: person(111, 'Rita', 'Sala', [record(1011, 'SALA RITA')], { userNotActive: true }),
}));
