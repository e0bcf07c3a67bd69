import { IBAN_VALIDATOR_FACTORY } from '../validators/factories';
import {
  CODE,
  EntitySettings,
  YES_OR_NO,
  allowed,
  fromTemplate,
  listed,
  maxLength,
  notAfter,
  notBefore,
} from './field-parts';
import {
  getIdProdottoEE,
  getIdProdottoGAS,
  hideIfPagamentoNotRecurrent,
  hideIfPagamentoNotSdd,
} from './pagamento.rules';

/** A mandate that nobody has used for so long has ended. */
const MANDATE_LIFE = notBefore({ months: -36 });

export const pagamentoSettings: EntitySettings = {
  IdTipoPagamento: {
    type: 'select',
    options: {
      ...listed('pagamenti/tipi-pagamento-in-common', 'idtipoPagamento'),
      params: { idProdotto1: getIdProdottoEE, idProdotto2: getIdProdottoGAS },
    },
  },
  CodiceIBAN: {
    type: 'text',
    input: CODE,
    validatorFactory: IBAN_VALIDATOR_FACTORY,
    hidden: hideIfPagamentoNotSdd,
  },
  DataSottoscrizione: {
    type: 'date',
    dateOptions: { ...MANDATE_LIFE, ...notAfter({}) },
    hidden: hideIfPagamentoNotSdd,
  },
  LuogoSottoscrizione: { type: 'text', validatorFactory: maxLength(100), hidden: hideIfPagamentoNotSdd },
  // The choices are for templates that show it as a radio group.
  ConfermaAutorizzazioneMandatoSDD: { type: 'checkbox', options: YES_OR_NO, hidden: hideIfPagamentoNotSdd },
  IdPagamentoFrequenza: {
    type: 'select',
    options: allowed('lookup/frequenze-pagamento', 'id', 'description'),
  },
  MandatoValidoDal: {
    type: 'date',
    dateOptions: { ...MANDATE_LIFE, ...notAfter({ years: 1 }) },
    hidden: hideIfPagamentoNotSdd,
  },
  MandatoValidoAl: { type: 'date', dateOptions: notBefore({}), hidden: hideIfPagamentoNotSdd },
  ConfermaPagamentoRicorrente: { type: 'checkbox', hidden: hideIfPagamentoNotRecurrent },
  Carica: {
    type: 'select',
    options: fromTemplate(({ valoriAmmessi }) =>
      (valoriAmmessi ?? []).map((amount) => ({ label: `${amount} €`, value: amount })),
    ),
  },
};
