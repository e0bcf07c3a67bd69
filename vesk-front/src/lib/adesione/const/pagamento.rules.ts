import { EMPTY, catchError, map, startWith, throwError } from 'rxjs';
import { Utility } from '@vesk-common/enums/fornitura/utility';
import { $api } from '@vesk-common-root/api';
import { BooleanStatement } from '@vesk-contracts/models/field-settings';
import { ZelkComboService } from '../services/zelk-combo.service';
import { AdesioneState } from '../stores/adesione-store/adesione.models';

/** What the server knows of a way to pay. */
interface TipoPagamento {
  idtipoPagamento: unknown;
  idmetodo: number;
  isRecurrent: number;
}

type Values = Record<string, unknown>;

/** Of `idmetodo`. */
const DIRECT_DEBIT = 1;

/** That of the offer, where the template is for this utility. */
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
/** That of the first utility for which the offer has one. */
export const getFirstExistingIdProdotto = (state: AdesioneState) =>
  state.config?.template.header.utility.map((utility) => getIdProdotto(state, utility)).find(Boolean);

export const getIdTipoPagamento = ({ model }: AdesioneState) => model.Pagamento?.IdTipoPagamento;

export const hideIfPagamentoNotSdd = hideUnless(isDirectDebit);

/** For what belongs to another person than the legal contact. */
export function hideIfPagamentoNotSddByCoincidenza(c: string): BooleanStatement<AdesioneState> {
  return hideUnless((tipo, { coincidenza }) => isDirectDebit(tipo) && coincidenza === 'X', {
    coincidenza: ({ model }) => model.CoincidenzaContatti?.[c],
  });
}

/** The holder of the account is a person, or a company. */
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

/** The contract holds no more than the id of the payment: what it is stands in the server's list. */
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
        // The list is loaded before the choice, which then brings its fields at once.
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
