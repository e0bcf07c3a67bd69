import { subjectsOf } from './request-subjects';

it('the link to an invoice comes from the list, or from the stored request', () => {
  const { link } = subjectsOf({ statoPagamento: 2 })!;
  const before = { idreclamo: 5, idreclamiSede: 6, idsede: 9, idfattura: 2, numeroFattura: '2026/2' };
  expect([link(1, { idsede: 8, numeroDoc: '2026/1' }), link(2, undefined, before)]).toEqual([
    { idreclamiSede: 0, idsede: 8, idfattura: 1, numeroFattura: '2026/1' },
    { idreclamiSede: 0, idsede: 9, idfattura: 2, numeroFattura: '2026/2' },
  ]);
  expect(() => link(3)).toThrow();
});
