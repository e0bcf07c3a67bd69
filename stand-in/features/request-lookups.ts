import { type Feature, envelope } from '../feature.ts';
import { ownedBy } from '../people.ts';
import { taxCode } from '../tax-code.ts';
import { perWorld } from '../world.ts';
import { banche } from './banks.ts';

/** A person or company that may hold a bank account or sign for it. */
interface Contact {
  cellulare: string | null;
  telefono1: string | null;
  nome: string | null;
  cognome: string | null;
  cfisc: string | null;
  piva: string | null;
  ragSoc: string | null;
}

const personal = (nome: string, cognome: string): Contact => ({
  cellulare: '+393331000501',
  telefono1: '0522 123456',
  nome,
  cognome,
  cfisc: taxCode(nome, cognome),
  piva: null,
  ragSoc: null,
});

/** By the ids in `request-types.ts`. */
const requestContacts = perWorld('request-contacts', (): Record<number, Contact> => ({
  501: personal('Maria', 'Bellincioni'),
  502: personal('Luca', 'Bellincioni'),
  503: {
    ...personal('', ''),
    nome: null,
    cognome: null,
    piva: '01234560357',
    ragSoc: 'SARTORIA BELLINCIONI',
  },
}));

/** Direct debits by bank account: 2 is being set up, 3 is active. Other accounts have none. */
const STATES: Record<number, number> = { 601: 3, 602: 2, 603: 3 };

/** True when the check digits are right: with the first four characters moved to the end, the number modulo 97 is 1. */
export function isIban(text: string): boolean {
  const digits = (text.slice(4) + text.slice(0, 4)).replace(/[a-z]/gi, (letter) =>
    String(parseInt(letter, 36)),
  );
  return /^\d+$/.test(digits) && BigInt(digits) % 97n === 1n;
}

export const feature: Feature = {
  types: `
    type ContattoRichiesta {
      cellulare: String
      telefono1: String
      nome: String
      cognome: String
      cfisc: String
      piva: String
      ragSoc: String
    }
    extend type Query { contatto(idcontatto: Int): ContattoRichiesta }
  `,
  queries: {
    contatto: ({ idcontatto }: { idcontatto: number }, { world }) =>
      requestContacts(world)[idcontatto] ?? null,
  },
  routes: {
    'GET api/banche/anagrafica/:id': ({ world, params, person }) =>
      envelope(
        banche(world)
          .all.filter(ownedBy(person))
          .filter(({ idanagrafica }) => String(idanagrafica) === params.id)
          .map((bank) => ({
            ...bank,
            idintestatario: 501,
            idreferente: bank.idbanca === 602 ? 502 : 501,
            idtipoMandatoSdd: 1,
            idtipoIncassoSdd: 1,
            luogoSottoscrizioneMandato: bank.idbanca === 602 ? null : 'Reggio Emilia',
            dataSottoscrizioneMandato: bank.mandatoValidoDal,
          })),
      ),
    'GET api/banche/anagrafica/:id/stato': ({ world }) =>
      envelope(
        banche(world).all.map(({ idbanca }) => ({
          idBanca: idbanca,
          idStatoDomiciliazione: STATES[idbanca] ?? -1,
        })),
      ),
    'GET api/banche/check-iban': ({ query }) => envelope({ isValid: isIban(query.get('iban') ?? '') }),
    /** A request can't name an account whose direct debit is being set up. */
    'GET api/anagrafica/:id/ticket/ticket-banche/validation/iban/:iban': ({ world, params }) =>
      envelope({
        isValid: !banche(world).all.some(
          ({ idbanca, iban }) => iban === params.iban && STATES[idbanca] === 2,
        ),
      }),
    'GET api/anagrafica/:id/tipi-pagamento': () => [
      { idtipoPagamento: 1, descrizione: 'Bollettino postale' },
      { idtipoPagamento: 3, descrizione: 'Addebito diretto SEPA' },
    ],
    'GET api/lookup/tipi-pagamento': () => [
      { id: 0, description: 'Nessuno' },
      { id: 3, description: 'Addebito diretto SEPA' },
      { id: 5, description: 'Addebito diretto SEPA, fine mese' },
    ],
  },
};
