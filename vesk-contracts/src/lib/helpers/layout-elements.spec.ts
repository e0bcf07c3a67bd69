/*
 * Checks that the two type guards are exact opposites, and that the factories build new elements
 * with the default sizes instead of passing on what they are given.
 */
import { isCustomLayoutElement, isFieldLayoutElement, layoutElementFactories } from './layout-elements';

describe('the elements of a layout', () => {
  it.each([
    [{}, true],
    [{ type: null }, true],
    [{ type: '' }, true],
    [{ type: 'field' }, true],
    [{ type: 'divider' }, false],
  ])('%o is a field: %s', (element, isField) => {
    expect([isFieldLayoutElement(element), isCustomLayoutElement(element)]).toEqual([isField, !isField]);
  });

  // The source carries a size and an id on purpose: neither may reach the copy, which gets the
  // usual size and no id.
  it('copies only the entity and the field into a new field element', () => {
    const source = { entity: 'EE', field: 'Pod', size: { xs: '1' }, id: 'x' };
    expect(layoutElementFactories.field(source)).toEqual({
      type: 'field',
      entity: 'EE',
      field: 'Pod',
      size: { xs: '12', sm: '6', md: '6', lg: '4' },
      offset: { xs: '0', sm: '0', md: '0', lg: '0' },
    });
  });

  it('gives each of the other elements its own id', () => {
    const { upload, divider } = layoutElementFactories;
    const elements = [upload(), upload(), divider()];
    expect(elements.map(({ type, size }) => [type, size.lg])).toEqual([
      ['upload', '4'],
      ['upload', '4'],
      ['divider', '12'],
    ]);
    // Two of the three come from the same factory, so this fails if an id is made once per
    // factory.
    expect(new Set(elements.map(({ id }) => id)).size).toBe(3);
  });
});
