/*
 * Describes the inputs for the payment method, the direct debit mandate and the amount of a
 * top-up. `IdTipoPagamento` steers the others: the rules from `pagamento.rules` show the IBAN and
 * the mandate's fields for direct debits, and `ConfermaPagamentoRicorrente` for recurrent methods.
 */
import { IBAN_VALIDATOR_FACTORY } from '../validators/factories';
import {
  CODE,
  EntitySettings,
  YES_OR_NO,
  allowedServerOptions,
  maxLength,
  notAfter,
  notBefore,
  serverOptions,
  templateOptions,
} from './field-parts';
import {
  getIdProdottoEE,
  getIdProdottoGAS,
  hideIfPagamentoNotRecurrent,
  hideIfPagamentoNotSdd,
} from './pagamento.rules';

/** A direct debit mandate ends after 36 months without use. */
const MANDATE_LIFE = notBefore({ months: -36 });

/**
 * The date limits join a lower and an upper part by spreading. On 2 January 2030 the signature can
 * be from 2 January 2027 to that same day. `Carica` offers just the amounts of the template: 50
 * becomes "50 €" with the value 50, and without `valoriAmmessi` the list is empty.
 */
export const pagamentoSettings: EntitySettings = {
  IdTipoPagamento: {
    type: 'select',
    options: {
      ...serverOptions('pagamenti/tipi-pagamento-in-common', 'idtipoPagamento'),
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
  // Templates can show this field as a radio group, which needs the choices.
  ConfermaAutorizzazioneMandatoSDD: { type: 'checkbox', options: YES_OR_NO, hidden: hideIfPagamentoNotSdd },
  IdPagamentoFrequenza: {
    type: 'select',
    options: allowedServerOptions('lookup/frequenze-pagamento', 'id', 'description'),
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
    options: templateOptions(({ valoriAmmessi }) =>
      (valoriAmmessi ?? []).map((amount) => ({ label: `${amount} €`, value: amount })),
    ),
  },
};
