import { Assigner } from './assigner';

describe('values set deep inside a structure', () => {
  it('makes the levels that are missing', () => {
    expect(new Assigner(true).assign(undefined, 'items', 0, 'name', 'x')).toEqual({ items: [{ name: 'x' }] });
    expect(new Assigner().assign(null, 'items', 0, 'name', 'x')).toEqual({ items: { 0: { name: 'x' } } });
    expect(new Assigner(true).assign(undefined, '0', 'x')).toEqual({ 0: 'x' });
  });

  it('fills the structure at hand and replaces empty values on the way', () => {
    const target = { a: 0, kept: 1 };
    expect(new Assigner().assign(target, 'a', 'b', 2)).toBe(target);
    expect(target).toEqual({ a: { b: 2 }, kept: 1 });
    expect(new Assigner().assign(target, 'ignored')).toBe(target);
    expect(() => new Assigner().assign(target, 'kept', 'b', 2)).toThrow(TypeError);
  });

  it('cannot reach what all records share', () => {
    new Assigner().assign({}, '__proto__', 'polluted', true);
    expect({}).not.toHaveProperty('polluted');
  });
});
