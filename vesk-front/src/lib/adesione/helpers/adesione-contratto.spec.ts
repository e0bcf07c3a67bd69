/*
 * Checks the conversions between the contract that the form holds and the one that the server
 * stores. The first test sends a contract through both functions, the second looks only at what is
 * sent, and the last imitates the server's renaming to test the way back.
 */
import { AdesioneConfig, AdesioneSaveModel } from '@vesk-common/adesione/models/adesione';
import { FIELDS_SETTINGS } from '../const/fields-settings';
import { GetAdesioneContratto, modelOf } from './adesione-contratto';

// The empty list is a case of its own: it is sent as an empty text, and splitting that gives one
// empty part, which would become the id 0 if `modelOf` didn't filter it out.
it.each([[[1, 2]], [[]]])('the contact channels %o are the same after a save', (channels) => {
  const model = { ContattoLegale: { Nome: 'Ada', CanaliContatto: channels }, EE: { Pod: 'IT1' } };
  const saved = GetAdesioneContratto(model, {
    adesione: { idAdesione: 4 },
  } as AdesioneConfig) as AdesioneSaveModel['Contratto'];
  expect(saved).toMatchObject({
    IdAdesione: 4,
    ContattoLegale: { CanaliContatto: channels.join(',') },
  });
  expect(modelOf({ IdStage: 1, Token: 't', Contratto: saved })).toEqual(model);
});

it.each([
  [{ ConfermaPagamentoRicorrente: true }, 'T1'],
  [{ CodiceIBAN: 'IT60' }, undefined],
])('a registered card is sent only with a recurring payment: %o', (payment, CartaDiCredito) => {
  const sent = GetAdesioneContratto({ Pagamento: { ...payment, CartaDiCredito: 'T1' } }, null);
  // `toEqual` treats an undefined property like a missing one, so `IdAdesione`, undefined without
  // a config, needn't be listed.
  expect(sent).toEqual({ Pagamento: { ...payment, CartaDiCredito } });
});

it('a contract gets its own names back after the server has capitalised them', () => {
  // Takes every field from the settings, so a new field with a small first letter fails this test
  // until `SMALL_NAMES` has it.
  const fields = Object.entries(FIELDS_SETTINGS).map(([entity, settings]) => [
    entity,
    Object.fromEntries(Object.keys(settings).map((field) => [field, 1])),
  ]);
  const elements = { 'a1-b2': true };
  const model = {
    ...Object.fromEntries(fields),
    VociOpzionali: { VociEE: { 61: { opzionato: true, valore: 2 } } },
    downloads: elements,
    downloadConfirms: elements,
    uploads: elements,
    activateRecurringPayments: elements,
    offerSummarys: elements,
  };
  // Matches only names made of word characters: `"pdp1":` becomes `"Pdp1":`, but the element id
  // `a1-b2` stays as it is.
  const capitalised = JSON.stringify(model).replace(
    /"[a-z]\w*":/g,
    (name) => `"${name[1].toUpperCase()}${name.slice(2)}`,
  );
  const Contratto = { IdAdesione: 4, ...JSON.parse(capitalised) };
  // Proves that the replacement worked. Without it, the next check could pass with nothing
  // renamed.
  expect(Contratto.CoincidenzaSedi).toHaveProperty('Pdp1');
  expect(modelOf({ IdStage: 1, Token: 't', Contratto })).toEqual(model);
});
