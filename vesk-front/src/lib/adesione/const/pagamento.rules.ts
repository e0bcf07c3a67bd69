import { EMPTY, catchError, map, startWith, throwError } from 'rxjs';
import { Utility } from '@vesk-common/enums/fornitura/utility';
import { $api } from '@vesk-common-root/api';
import { BooleanStatement } from '@vesk-contracts/models/field-settings';
import { ZelkComboService } from '../services/zelk-combo.service';
import { AdesioneState } from '../stores/adesione-store/adesione.models';

/** A payment method in the list of the server. */
interface TipoPagamento {
  idtipoPagamento: unknown;
  idmetodo: number;
  isRecurrent: number;
}

type Values = Record<string, unknown>;

/** The `idmetodo` of direct debits. */
const DIRECT_DEBIT = 1;

/** The offer's product for a utility. Null if the template isn't for this utility. */
export function getIdProdotto({ config }: AdesioneState, utility: string | undefined): number | null {
  const prodotto = config?.adesione.adesioneProdotti[0];
  if (!utility || !config?.template.header.utility.includes(utility)) {
    return null;
  }
  const ids: Partial<Record<string, number | null>> = {
    [Utility.Energia]: prodotto?.idProdottoEE,
    [Utility.GAS]: prodotto?.idProdottoGAS,
  };
  return ids[utility] ?? null;
}

export const getIdProdottoEE = (state: AdesioneState) => getIdProdotto(state, Utility.Energia);
export const getIdProdottoGAS = (state: AdesioneState) => getIdProdotto(state, Utility.GAS);
/** The product of the first utility that has one. */
export const getFirstExistingIdProdotto = (state: AdesioneState) =>
  state.config?.template.header.utility.map((utility) => getIdProdotto(state, utility)).find(Boolean);

export const getIdTipoPagamento = ({ model }: AdesioneState) => model.Pagamento?.IdTipoPagamento;

export const hideIfPagamentoNotSdd = hideUnless(isDirectDebit);

/** For fields about another person than the legal contact. `c` is the name of the question in `CoincidenzaContatti`. */
export function hideIfPagamentoNotSddByCoincidenza(c: string): BooleanStatement<AdesioneState> {
  return hideUnless((tipo, { coincidenza }) => isDirectDebit(tipo) && coincidenza === 'X', {
    coincidenza: ({ model }) => model.CoincidenzaContatti?.[c],
  });
}

/** For fields about the account holder: "F" for a person, "G" for a company. */
export function hideIfPagamentoNotSddIntestatarioCC(
  tipoPersonaDiverso: string,
): BooleanStatement<AdesioneState> {
  const isHolder = (tipo: TipoPagamento, { coincidenza, tipoPersona }: Values) =>
    isDirectDebit(tipo) && coincidenza === 'X' && tipoPersona === tipoPersonaDiverso;
  return hideUnless(isHolder, {
    coincidenza: ({ model }) => model.CoincidenzaContatti?.I,
    tipoPersona: ({ model }) => model.IntestatarioCC?.TipoPersona,
  });
}

export const hideIfPagamentoNotRecurrent = hideUnless(({ isRecurrent }) => isRecurrent === 1);

const isMissing = (id: unknown) => id === null || id === undefined;

function isDirectDebit({ idmetodo }: TipoPagamento): boolean {
  return idmetodo === DIRECT_DEBIT;
}

/** Hides a field unless the payment method needs it. The server's list has the details of the method. */
function hideUnless(
  isNeeded: (tipo: TipoPagamento, values: Values) => boolean,
  selector: BooleanStatement<AdesioneState>['selector'] = {},
): BooleanStatement<AdesioneState> {
  return {
    selector: { ...selector, idTipoPagamento: getIdTipoPagamento, idProdotto: getFirstExistingIdProdotto },
    remapFnFactory: (injector) => (values) => {
      const { idTipoPagamento, idProdotto } = values;
      const url = $api`pagamenti/tipi-pagamento?idProdotto=${idProdotto}`;
      const tipi$ = isMissing(idProdotto)
        ? throwError(() => new Error('Payments are listed by product, and the offer has none.'))
        : injector.get(ZelkComboService).get<TipoPagamento[]>(url);
      if (isMissing(idTipoPagamento)) {
        // The list is loaded before the customer chooses, so that the fields then appear at once.
        return tipi$.pipe(
          map(() => true),
          catchError(() => EMPTY),
          startWith(true),
        );
      }
      return tipi$.pipe(
        map((tipi) => tipi.find(({ idtipoPagamento }) => idtipoPagamento === idTipoPagamento)),
        map((tipo) => !tipo || !isNeeded(tipo, values)),
      );
    },
  };
}
