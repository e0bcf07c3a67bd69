import { AdesioneConfig, AdesioneSaveModel } from '@vesk-common/adesione/models/adesione';
import { GetAdesioneContratto, modelOf } from './adesione-contratto';

it.each([[[1, 2]], [[]], [null]])('the contact channels %o are the same after a save', (channels) => {
  const model = { ContattoLegale: { Nome: 'Ada', CanaliContatto: channels }, EE: { Pod: 'IT1' } };
  const saved = GetAdesioneContratto(model, {
    adesione: { idAdesione: 4 },
  } as AdesioneConfig) as AdesioneSaveModel['Contratto'];
  expect(saved).toMatchObject({
    IdAdesione: 4,
    ContattoLegale: { CanaliContatto: channels?.join(',') ?? null },
  });
  expect(modelOf({ IdStage: 1, Token: 't', Contratto: saved })).toEqual(model);
});

it.each([
  [{ ConfermaPagamentoRicorrente: true }, 'T1'],
  [{ CodiceIBAN: 'IT60' }, undefined],
])('a registered card is sent only with a recurring payment: %o', (payment, CartaDiCredito) => {
  const sent = GetAdesioneContratto({ Pagamento: { ...payment, CartaDiCredito: 'T1' } }, null);
  expect(sent).toEqual({ Pagamento: { ...payment, CartaDiCredito } });
});
