/*
 * Checks `Assigner` for new levels, changes in place and keys that reach a prototype.
 */
import { Assigner } from './assigner';

describe('an assigned nested value', () => {
  it('creates missing levels', () => {
    expect(new Assigner(true).assign(undefined, 'items', 0, 'name', 'x')).toEqual({ items: [{ name: 'x' }] });
    expect(new Assigner().assign(null, 'items', 0, 'name', 'x')).toEqual({ items: { 0: { name: 'x' } } });
    // '0' is a string, so even with array detection the new root is an object.
    expect(new Assigner(true).assign(undefined, '0', 'x')).toEqual({ 0: 'x' });
  });

  it('changes the given object, and replaces empty values on its path', () => {
    const target = { a: 0, kept: 1 };
    expect(new Assigner().assign(target, 'a', 'b', 2)).toBe(target);
    expect(target).toEqual({ a: { b: 2 }, kept: 1 });
    expect(new Assigner().assign(target, 'ignored')).toBe(target);
    // 1 is truthy and so isn't replaced, and a number can't take a property.
    expect(() => new Assigner().assign(target, 'kept', 'b', 2)).toThrow(TypeError);
  });

  it('does not change the prototype of all objects', () => {
    // `__proto__` is not an own key, so the object gets a new level instead of the shared
    // prototype.
    new Assigner().assign({}, '__proto__', 'polluted', true);
    expect({}).not.toHaveProperty('polluted');
  });
});
