/*
 * Registers every exported effects class, signs out and counts the actions whose type ends in
 * `Clear`.
 */
import { EffectsModule } from '@ngrx/effects';
import { SessionTestBed } from '@vesk-common/auth/testing/session-test-bed';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import * as effects from './selection-effects';

it('dispatch one `Clear` action for each slice after a sign-out', () => {
  const bed = new SessionTestBed({ imports: [EffectsModule.forFeature(Object.values(effects))] });
  bed.dispatch(new Logout(false, true));
  // One for each of the six classes; another export would raise the number.
  expect(bed.dispatched.map(({ type }) => type).filter((type) => type.endsWith('Clear'))).toHaveLength(6);
});
