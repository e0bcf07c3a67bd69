import { EffectsModule } from '@ngrx/effects';
import { SessionTestBed } from '@vesk-common/auth/testing/session-test-bed';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import * as effects from './selection-effects';

it('tells programs that register them, once for each slice, that a sign-out clears what was selected', () => {
  const bed = new SessionTestBed({ imports: [EffectsModule.forFeature(Object.values(effects))] });
  bed.dispatch(new Logout(false, true));
  expect(bed.dispatched.map(({ type }) => type).filter((type) => type.endsWith('Clear'))).toHaveLength(6);
});
