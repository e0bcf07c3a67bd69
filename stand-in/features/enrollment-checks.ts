import { type Call, type Feature, Refusal } from '../feature.ts';
import { people } from '../people.ts';
import { nameLetters } from '../tax-code.ts';
import { perWorld } from '../world.ts';
import { townWith } from './enrollment-lists.ts';
import { isIban } from './request-lookups.ts';
import { isTaken } from './sign-up.ts';
import { type Sede, partsOf, sedi } from './sites.ts';
import { contratti } from './supplies.ts';

/** Addresses of this domain can't receive mail. */
const BOUNCING = '@sconosciuto.example.it';

/** Partner cards with the birth dates of their holders. */
const CARDS: Record<string, string> = { DORV1001: '1980-01-01', DORV1002: '1975-06-30' };

/** User names that are reserved for a new customer, with the ids of their contracts. */
const reservedNames = perWorld('reserved names', () => new Map<string, number>());

const supplyAt = ({ world }: Call, point: string | null) =>
  contratti(world).all.find(
    ({ codicePunto, idmacroStato }) => idmacroStato === 2 && codicePunto === point?.toUpperCase(),
  );

/** The supply at a delivery point, if the call also names its holder: by tax code, VAT number or customer record. */
function supplyOfHolder(call: Call) {
  const supply = supplyAt(call, call.query.get('pdp'));
  const holder = Object.values(people(call.world))
    .flatMap(({ anagrafiche }) => anagrafiche)
    .find(({ idAnagrafica }) => idAnagrafica === supply?.idanagrafica);
  const sentIds = ['codFiscale', 'partitaIva', 'idAnagrafica'].map((name) =>
    call.query.get(name)?.toUpperCase(),
  );
  const isKnown = [holder?.cfisc, holder?.piva, String(holder?.idAnagrafica)].some(
    (id) => id && sentIds.includes(id),
  );
  return isKnown ? supply : undefined;
}

function toTransfer(site: Sede) {
  const electricity = site.schedaTecnicaEeToday as Record<string, unknown> | null;
  const gas = site.schedaTecnicaGasToday as Record<string, unknown> | null;
  const { iDDUG: idDug, toponimo, civico } = partsOf(site.indirizzo);
  const [nazione, provincia, idComune] = townWith(site.localita).id.split('|');
  return {
    esito: true,
    puntoEnergia: electricity && {
      energiaAnno: electricity.consumoAnnuo,
      potDis: electricity.potenzaDisponibile,
      potImp: electricity.potenzaImpegnata,
      ideneTensione: electricity.idtensione,
    },
    puntoGas: gas && {
      gasAnno: gas.consumoAnnuo,
      idGasCategoriaUso: gas.idcategoriaUso,
      idTipoAllocazione: 1,
    },
    sedeFornitura: { cap: site.cap, civico, idDug, nazione, provincia, idComune, toponimo },
  };
}

/** Checks of fields while a customer fills in a contract. */
export const feature: Feature = {
  routes: {
    'GET api/codice-esterno/dorv': ({ query }) => {
      const code = query.get('codiceTessera') ?? '';
      const holder = CARDS[code.toUpperCase()];
      if (holder) {
        const isValid = Boolean(query.get('dataNascita')?.startsWith(holder));
        return { isValid, esito: isValid ? 0 : 11 };
      }
      return { isValid: false, esito: /^DORV\d{4}$/i.test(code) ? 12 : 10 };
    },
  },
  enrollmentRoutes: {
    'POST api/v1/pdp/check-exists': (call) => ({ exists: Boolean(supplyAt(call, call.body.pdp)) }),
    'POST api/v1/codice-fiscale/check': ({ body: { codiceFiscale, nome, cognome } }) => ({
      valid: codiceFiscale.toUpperCase().startsWith(nameLetters(nome, cognome)),
    }),
    'POST api/v1/iban/check': ({ body }) => ({ valid: isIban(body.iban) }),
    'GET api/v1/email/soft-bounce': ({ query }) => ({ valid: !query.get('email')?.endsWith(BOUNCING) }),
    'POST api/v1/sc-username-lock': ({ world, body: { username, srcId, src } }) => {
      if (src !== 'ZELK') {
        throw new Refusal({ src });
      }
      const name = username.toLowerCase();
      const holder = reservedNames(world).get(name) ?? srcId;
      const esito = holder === srcId && !isTaken(world, name);
      if (esito) {
        reservedNames(world).set(name, srcId);
      }
      return { esito };
    },
    'GET api/v1/volture/pdp-is-volturabile': (call) => ({ esito: Boolean(supplyOfHolder(call)) }),
    'GET api/v1/volture/info-volturato': (call) => {
      const supply = supplyOfHolder(call);
      const site = sedi(call.world).all.find(({ idsede }) => idsede === supply?.idsede);
      return site ? toTransfer(site) : { esito: false };
    },
  },
};
