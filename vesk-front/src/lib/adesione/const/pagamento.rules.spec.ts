/*
 * Tests the `hidden` rules that need the server's list of payment methods. `rule` does by hand
 * what the form does with such a rule: it reads the values of the `selector` from a state, then
 * gives them to the function that `remapFnFactory` makes. A stub in place of `ZelkComboService`
 * answers synchronously, so results can be compared right after subscribing.
 */
import { Injector } from '@angular/core';
import { NEVER, catchError, of } from 'rxjs';
import { BooleanStatement } from '@vesk-contracts/models/field-settings';
import { ZelkComboService } from '../services/zelk-combo.service';
import { AdesioneState, ContrattoAdesione } from '../stores/adesione-store/adesione.models';
import { adesioneInitialState } from '../stores/adesione-store/adesione.store';
import { FIELDS_SETTINGS } from './fields-settings';

const [SDD, CARD, BULLETIN] = [1, 2, 3];
/**
 * The ids differ from `idmetodo` for the card and the slip, so a rule that mixes up the two
 * properties fails. The card's id 2, for example, is the slip's `idmetodo`.
 */
const TIPI = [
  { idtipoPagamento: SDD, idmetodo: 1, isRecurrent: 0 },
  { idtipoPagamento: CARD, idmetodo: 4, isRecurrent: 1 },
  { idtipoPagamento: BULLETIN, idmetodo: 2, isRecurrent: 0 },
];
const PRODOTTO = { idProdottoEE: 10, idProdottoGAS: 20 };

/** Runs the `hidden` rule of a field for this contract. */
function rule(path: string, model: ContrattoAdesione, prodotto: object = PRODOTTO) {
  const [entity, field] = path.split('.');
  const { selector, remapFnFactory } = FIELDS_SETTINGS[entity][field]
    .hidden as BooleanStatement<AdesioneState>;
  // Only requests for product 10 or 20 get the list. Any other address gets `NEVER`, so a rule
  // with a wrong product emits nothing and its field doesn't count as shown.
  const lists = { get: (url: string) => (/[?]idProdotto=[12]0$/.test(url) ? of(TIPI) : NEVER) };
  const injector = Injector.create({ providers: [{ provide: ZelkComboService, useValue: lists }] });
  const config = {
    adesione: { adesioneProdotti: [prodotto] },
    template: { header: { utility: ['EE', 'GAS'] } },
  } as AdesioneState['config'];
  const state = { ...adesioneInitialState, config, model };
  const values = Object.entries(selector).map(([name, read]) => [name, read(state)]);
  return remapFnFactory(injector)(Object.fromEntries(values));
}

const isShown = (path: string, model: ContrattoAdesione) => {
  // Stays undefined if the rule hasn't emitted, and only an explicit false counts as shown.
  let hidden: boolean | undefined;
  rule(path, model).subscribe((value) => (hidden = value));
  return hidden === false;
};

describe('the fields of a payment', () => {
  const FIELDS = [
    'Pagamento.CodiceIBAN',
    'CoincidenzaContatti.I',
    'SottoscrittoreSDD.Nome',
    'IntestatarioCC.TipoPersona',
    'IntestatarioCC.Nome',
    'IntestatarioCC.Piva',
    'Pagamento.ConfermaPagamentoRicorrente',
  ];
  // The IBAN and the question about the account holder, which every direct debit needs. This
  // depends on the order of `FIELDS`, as do the expected lists below, because `filter` keeps that
  // order.
  const mandate = FIELDS.slice(0, 2);

  // Id 9 isn't in the list, so no method is found and everything stays hidden. The slip has
  // leftover answers "X", which must not show the contacts, since its `idmetodo` is 2 and not 1.
  it.each<[string, unknown, ContrattoAdesione, string[]]>([
    ['no payment', null, { CoincidenzaContatti: { I: 'X', S: 'X' } }, []],
    ['a payment that the product lacks', 9, {}, []],
    [
      'a payment slip',
      BULLETIN,
      { CoincidenzaContatti: { I: 'X', S: 'X' }, IntestatarioCC: { TipoPersona: 'F' } },
      [],
    ],
    ['a card', CARD, {}, ['Pagamento.ConfermaPagamentoRicorrente']],
    ['a direct debit', SDD, {}, mandate],
    ['a direct debit to the legal contact', SDD, { CoincidenzaContatti: { I: 'L', S: 'L' } }, mandate],
    [
      'a direct debit that another signs',
      SDD,
      { CoincidenzaContatti: { S: 'X' } },
      [...mandate, 'SottoscrittoreSDD.Nome'],
    ],
    [
      'a direct debit to another',
      SDD,
      { CoincidenzaContatti: { I: 'X' } },
      [...mandate, 'IntestatarioCC.TipoPersona'],
    ],
    [
      'a direct debit to another person',
      SDD,
      { CoincidenzaContatti: { I: 'X' }, IntestatarioCC: { TipoPersona: 'F' } },
      [...mandate, 'IntestatarioCC.TipoPersona', 'IntestatarioCC.Nome'],
    ],
    [
      'a direct debit to a company',
      SDD,
      { CoincidenzaContatti: { I: 'X' }, IntestatarioCC: { TipoPersona: 'G' } },
      [...mandate, 'IntestatarioCC.TipoPersona', 'IntestatarioCC.Piva'],
    ],
  ])('are the right ones for %s', (_name, IdTipoPagamento, model, shown) => {
    const contract = { ...model, Pagamento: { IdTipoPagamento } };
    expect(FIELDS.filter((path) => isShown(path, contract))).toEqual(shown);
  });

  it.each([
    ['both utilities', PRODOTTO, false],
    ['gas alone', { idProdottoEE: null, idProdottoGAS: 20 }, false],
    ['neither', {}, 'unknown'],
  ])('is asked for where the offer has a product for %s: hidden is %s', (_name, prodotto, isHidden) => {
    const hidden = vi.fn();
    // Turns an error into a value, so that an offer without a product can be told from a hidden
    // field.
    rule('Pagamento.CodiceIBAN', { Pagamento: { IdTipoPagamento: SDD } }, prodotto)
      .pipe(catchError(() => of('unknown')))
      .subscribe(hidden);
    // Compares all calls, so a second emission would fail too.
    expect(hidden.mock.calls).toEqual([[isHidden]]);
  });
});
