import { subjectsOf } from './request-subjects';

it('the link to an invoice comes from the list, or from the stored request', () => {
  const { link } = subjectsOf({ statoPagamento: 2 })!;
  const before = { idreclamo: 5, idreclamiSede: 6, idsede: 9, idfattura: 2, numeroFattura: '2026/2' };
  const links = [link(1, { idsede: 8, numeroDoc: '2026/1' }), link(2, undefined, before), link(4, {})];
  expect(links).toEqual([
    { idreclamiSede: 0, idsede: 8, idfattura: 1, numeroFattura: '2026/1' },
    { idreclamiSede: 0, idsede: 9, idfattura: 2, numeroFattura: '2026/2' },
    { idreclamiSede: 0, idsede: 0, idfattura: 4 },
  ]);
  expect(() => link(3)).toThrow();
});
