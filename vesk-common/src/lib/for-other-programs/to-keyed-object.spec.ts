import { fromEntries, toKeyedObject } from './to-keyed-object';

const bands = [
  { id: 1, name: 'F1' },
  { id: 2, name: 'F2' },
  { id: 1, name: 'F1 bis' },
];

describe('records made from arrays', () => {
  it('have the elements or one value of each, and keep the later of two with the same key', () => {
    expect(toKeyedObject(bands, 'id', null)).toEqual({ 1: bands[2], 2: bands[1] });
    expect(toKeyedObject(bands, 'id', 'name')).toEqual({ 1: 'F1 bis', 2: 'F2' });
    expect(
      toKeyedObject(
        bands,
        ({ id }) => `band-${id}`,
        ({ name }) => name.length,
      ),
    ).toEqual({ 'band-1': 6, 'band-2': 2 });
  });

  it('can be added to an existing record', () => {
    const names: Record<string, string> = { 2: 'old', 3: 'F3' };
    expect(toKeyedObject(bands, 'id', 'name', names)).toBe(names);
    expect(names).toEqual({ 1: 'F1 bis', 2: 'F2', 3: 'F3' });

    const elements: Record<string, (typeof bands)[0]> = {};
    expect(toKeyedObject(bands, 'id', elements)).toBe(elements);
    expect(elements[2]).toBe(bands[1]);
  });

  it('have keys that are no strings too, and an error is logged', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const pairs: [string | number, string][] = [
      ['a', 'x'],
      [7, 'y'],
      ['a', 'z'],
    ];
    expect(fromEntries(pairs)).toEqual({ a: 'z', 7: 'y' });
    expect(error.mock.calls).toEqual([['typeof key !== string']]);
  });
});
