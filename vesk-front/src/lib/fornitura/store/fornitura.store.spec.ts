/*
 * Runs the reducer of `FornituraStore` on a state with a supply in each scope, first with valid
 * actions, then with invalid ones.
 */
import { Action } from '@ngrx/store';
import { createStateReducer } from '@dalo/store/store-class';
import { ClearFornitura, UseFornitura } from './fornitura.actions';
import { FornituraState } from './fornitura.models';
import { FornituraStore } from './fornitura.store';

describe('the current supply', () => {
  const reduce = createStateReducer<FornituraState>(FornituraStore);
  const before: FornituraState = { local: { idRigaContratto: 7, idSede: 3 }, global: { idSede: 9 } };
  const { local, global } = before;
  // After the trip through JSON the action is a plain object without its class, and the reducer
  // must still know it by its `type`.
  const fromLink = (action: object) => JSON.parse(JSON.stringify(action)) as Action;

  // In the first case `idRigaContratto: 7` must disappear, as a selection isn't merged with the
  // old one. The last action has no `mode` and clears both scopes.
  it.each<[string, Action, FornituraState]>([
    [
      'is replaced completely',
      fromLink(new UseFornitura({ idSede: 5 }, 'local')),
      { local: { idSede: 5 }, global },
    ],
    ['is cleared by an empty selection', new UseFornitura({}, 'global'), { local, global: {} }],
    ['is cleared in one scope', new ClearFornitura('local'), { local: {}, global }],
    ['is cleared in both scopes', fromLink({ type: ClearFornitura.type }), { local: {}, global: {} }],
  ])('%s', (_what, action, after) => {
    const state = reduce(before, action);
    expect(state).toEqual(after);
    // The other scope stays the same object, so its selectors don't emit.
    expect([state.local === local, state.global === global]).toEqual([
      after.local === local,
      after.global === global,
    ]);
  });

  // `toBe` demands the same state object. The mode `both` is valid for clearing, but not for
  // selecting.
  it.each([
    { type: UseFornitura.type, fornitura: { idSede: 5 }, mode: 'both' },
    { type: UseFornitura.type, fornitura: 5, mode: 'local' },
    { type: ClearFornitura.type, mode: 'all' },
  ])('ignores an invalid action: %o', (action) => expect(reduce(before, action)).toBe(before));
});
