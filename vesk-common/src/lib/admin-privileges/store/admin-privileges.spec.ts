/*
 * Runs an operator's privileges through a refused load, an answered load and a disposal during a
 * load, and compares the whole slice after each. The steps share one store, so each starts from
 * what the step before has left there.
 */
import { SessionTestBed } from '@vesk-common/auth/testing/session-test-bed';
import { DisposeAdminPrivileges, LoadAdminPrivileges } from './admin-privileges.actions';
import { AdminPrivilegesState } from './admin-privileges.models';
import { STORE_ADMINPRIVILEGES } from './admin-privileges.store';

it("holds an operator's privileges while the session lasts", () => {
  const bed = new SessionTestBed();
  const state = bed.store.selectSignal(
    (slices) => (slices as Record<string, AdminPrivilegesState>)[STORE_ADMINPRIVILEGES],
  );
  bed.dispatch(new LoadAdminPrivileges());
  // The body of the refusal does not reach the state as it is: `{ other: true }` becomes `{
  // unhandledError: true }`.
  bed.refuse('admin/privileges', 403, { other: true });
  expect(state()).toEqual({ loaded: false, loading: false, errors: { unhandledError: true } });

  bed.dispatch(new LoadAdminPrivileges());
  bed.answer('admin/privileges', { read: true });
  expect(state()).toEqual({ loaded: true, loading: false, adminPrivileges: { read: true } });

  // Disposal has to cancel the running call. A late answer would otherwise put the privileges back
  // after they were dropped.
  bed.dispatch(new LoadAdminPrivileges());
  const late = bed.call('admin/privileges');
  bed.dispatch(new DisposeAdminPrivileges());
  expect(late.cancelled).toBe(true);
  expect(state()).toEqual({ loaded: false, loading: false, adminPrivileges: {} });
});
